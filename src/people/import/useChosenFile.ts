import { useEffect, useRef, useState } from 'react'
import { type ImportFileRows, readImportFile } from './readImportFile.ts'

interface ChosenFile {
  name: string
  /** Null while the file is read. */
  content: ImportFileRows | null
}

/** The spreadsheet that the user chose last. Choosing another file aborts reading the previous one. */
export function useChosenFile(sheetName: string) {
  const [file, setFile] = useState<ChosenFile | null>(null)
  const reading = useRef(new AbortController())

  useEffect(() => () => reading.current.abort(), [])

  async function choose(chosen: File) {
    reading.current.abort()
    const { signal } = (reading.current = new AbortController())
    setFile({ name: chosen.name, content: null })
    const content = await readImportFile(chosen, sheetName, signal)
    if (!signal.aborted) setFile({ name: chosen.name, content })
  }

  return { file, choose }
}
