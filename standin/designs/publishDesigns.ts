import { certificateCatalogue } from '../../src/documents/certificates/catalogue.ts'

// Store sample designs in the browser. This runs only in the page that `npm start` serves, because in production the
// platform's console stores the designs.
if (certificateCatalogue.load().templates.length === 0) {
  const { data: templates } = await (await fetch('/dev/certificate-designs')).json()
  certificateCatalogue.set({ ...certificateCatalogue.load(), templates })
}
