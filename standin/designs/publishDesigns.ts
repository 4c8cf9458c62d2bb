import { certificateCatalogue } from '../../src/documents/certificates/catalogue.ts'

// Part of the page that `npm start` serves. The platform's console does this where the application is in service.
if (certificateCatalogue.load().templates.length === 0) {
  const { data: templates } = await (await fetch('/dev/certificate-designs')).json()
  certificateCatalogue.set({ ...certificateCatalogue.load(), templates })
}
