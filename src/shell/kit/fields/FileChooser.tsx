import type { ComponentProps } from 'react'

interface FileChooserProps extends Pick<ComponentProps<'input'>, 'ref' | 'accept' | 'disabled' | 'aria-label'> {
  onChoose: (file: File) => void
}

/** The device's own choice of a file, for a button of another look: `chooser.current?.click()` opens it. */
export const FileChooser = ({ onChoose, ...input }: FileChooserProps) => (
  <input
    {...input}
    type="file"
    hidden
    onChange={({ target }) => {
      const [file] = target.files ?? []
      if (file) onChoose(file)
      // The same file can then be chosen again.
      target.value = ''
    }}
  />
)
