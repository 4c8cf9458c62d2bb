import { certificateCatalogue } from '../../src/documents/certificates/catalogue.ts'

// Runs in the page that `npm start` serves. In production, the platform's console stores the designs.
if (certificateCatalogue.load().templates.length === 0) {
  const { data: templates } = await (await fetch('/dev/certificate-designs')).json()
  certificateCatalogue.set({ ...certificateCatalogue.load(), templates })
}
