/**
 * Replaces the digits of Indian scripts with the usual ones: "१२ अ" → "12 अ". For numbers that are texts, such as phone
 * and roll numbers: in other digits, they would be neither found nor compared.
 */
export const withUsualDigits = (text: string) =>
  // Each script has its digits at the same place of its block of 128 characters.
  text.replace(/[०-९০-৯੦-੯૦-૯୦-୯௦-௯౦-౯೦-೯൦-൯]/g, (digit) => String((digit.charCodeAt(0) - 0x966) % 128))
