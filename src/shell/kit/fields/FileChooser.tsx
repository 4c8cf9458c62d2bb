import type { ComponentProps } from 'react'

interface FileChooserProps extends Pick<ComponentProps<'input'>, 'ref' | 'accept' | 'disabled' | 'aria-label'> {
  onChoose: (file: File) => void
}

/** The browser's file dialog, for a button with a look of its own: `chooser.current?.click()` opens it. */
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
