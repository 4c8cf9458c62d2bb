/** Why the device could not tell where it is, by the browser's code. */
const REASONS: Record<number, string> = {
  1: 'Location permission denied. Allow location for this site, then try again.',
  2: 'Location unavailable. Move outdoors or check device GPS.',
  3: 'Location timed out. Try again.',
}

/** Where the device is now, as exactly as it can tell. */
export async function detectPosition(): Promise<{ lat: number; lng: number }> {
  // Missing where the page does not come over a safe line.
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
