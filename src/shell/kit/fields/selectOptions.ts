import { Children, isValidElement, type ReactElement, type ReactNode } from 'react'

interface SelectOption {
  value: string
  label: string
  disabled?: boolean
}

export interface SelectOptionGroup {
  /** Absent for options outside of any group. */
  label?: string
  options: readonly SelectOption[]
}

interface OptionProps {
  value?: string | number | readonly string[] | null
  label?: string
  disabled?: boolean
  children?: ReactNode
}

const isOption = (node: ReactNode): node is ReactElement<OptionProps> => isValidElement(node) && node.type === 'option'
const isOptionGroup = (node: ReactNode): node is ReactElement<OptionProps> =>
  isValidElement(node) && node.type === 'optgroup'

/** The visible text of an option. */
function nodeText(node: ReactNode): string {
  if (typeof node === 'string' || typeof node === 'number') return String(node)
  if (Array.isArray(node)) return node.map((child: ReactNode) => nodeText(child)).join('')
  return isValidElement<{ children?: ReactNode }>(node) ? nodeText(node.props.children) : ''
}

function optionLabelOf({ props }: ReactElement<OptionProps>): string {
  return nodeText(props.children) || String(props.label ?? '') || String(props.value ?? '')
}

function toOption(element: ReactElement<OptionProps>, groupDisabled = false): SelectOption {
  const label = optionLabelOf(element)
  const { value, disabled } = element.props
  return { value: value == null ? label : String(value), label, disabled: Boolean(disabled) || groupDisabled }
}

/** Reads `option` and `optgroup` children as a native select would, in their order. */
export function parseSelectOptions(children: ReactNode): SelectOptionGroup[] {
  const groups: SelectOptionGroup[] = []
  let loose: SelectOption[] = []
  const closeRun = () => {
    if (loose.length > 0) groups.push({ options: loose })
    loose = []
  }
  Children.forEach(children, (child: ReactNode) => {
    if (isOption(child)) loose.push(toOption(child))
    if (!isOptionGroup(child)) return
    closeRun()
    const options = Children.toArray(child.props.children).filter(isOption)
    groups.push({
      label: child.props.label,
      options: options.map((option) => toOption(option, Boolean(child.props.disabled))),
    })
  })
  closeRun()
  return groups
}

export const flattenSelectOptions = (groups: SelectOptionGroup[]) => groups.flatMap(({ options }) => options)
