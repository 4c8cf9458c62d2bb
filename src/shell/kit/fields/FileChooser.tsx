import type { ComponentProps } from 'react'

interface FileChooserProps extends Pick<ComponentProps<'input'>, 'ref' | 'accept' | 'disabled' | 'aria-label'> {
  onChoose: (file: File) => void
}

/** A hidden file input, for pages with their own button: `chooser.current?.click()` opens the browser's file dialog. */
export const FileChooser = ({ onChoose, ...input }: FileChooserProps) => (
  <input
    {...input}
    type="file"
    hidden
    onChange={({ target }) => {
      const [file] = target.files ?? []
      if (file) onChoose(file)
      // Reset, so that the same file can be chosen again.
      target.value = ''
    }}
  />
)
