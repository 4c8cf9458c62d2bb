/** Messages by the browser's geolocation error code. */
const REASONS: Record<number, string> = {
  1: 'Location permission denied. Allow location for this site, then try again.',
  2: 'Location unavailable. Move outdoors or check device GPS.',
  3: 'Location timed out. Try again.',
}

/** The device's current position, as exact as possible. */
export async function detectPosition(): Promise<{ lat: number; lng: number }> {
  // `navigator.geolocation` is missing if the page was not loaded over HTTPS.
  const geolocation = navigator.geolocation as Geolocation | undefined
  if (!geolocation) throw new Error('Location is not supported in this browser')
  return new Promise((resolve, reject) => {
    geolocation.getCurrentPosition(
      ({ coords }) => resolve({ lat: coords.latitude, lng: coords.longitude }),
      ({ code }) => reject(new Error(REASONS[code] ?? 'Could not detect location.')),
      { enableHighAccuracy: true, timeout: 20_000, maximumAge: 0 },
    )
  })
}
