import { parseUrl } from '../../core/format/urls.ts'

/** A place read from a map link or from coordinates. */

export interface MapLocation {
  lat: number
  lng: number
  locationLabel: string
}

type MapParseResult = { ok: true; value: MapLocation } | { ok: false; error: string }

const NUMBER = String.raw`(-?\d+(?:\.\d+)?)`
const PAIR = new RegExp(String.raw`^${NUMBER}\s*[, ]\s*${NUMBER}(?!\S)`)
const OPEN_STREET_MAP_VIEW = new RegExp(`#map=\\d+/${NUMBER}/${NUMBER}`)
const GOOGLE_CENTRE = new RegExp(`@${NUMBER},${NUMBER}`)
const GOOGLE_PIN = new RegExp(`!3d${NUMBER}!4d${NUMBER}`)

const SHORT_GOOGLE_LINK = /maps\.app\.goo\.gl|goo\.gl\/maps/i
const OPEN_STREET_MAP = /openstreetmap\.org/i
const GOOGLE_MAPS = /google\.[a-z]{2,3}(\.[a-z]{2})?\/maps|maps\.google\./i

const isValidLatLng = (lat: number, lng: number) => Math.abs(lat) <= 90 && Math.abs(lng) <= 180

export const formatLatLng = (lat: number, lng: number) => `${lat.toFixed(5)}, ${lng.toFixed(5)}`

function formatLocationLabel(lat: number, lng: number, name = ''): string {
  const coordinates = formatLatLng(lat, lng)
  return name.trim() ? `${name.trim()} (${coordinates})` : coordinates
}

/** Decodes URL-encoded text. Text that cannot be decoded, such as "50% Off Store", is returned unchanged. */
function decodeUriSafe(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

function locationOf(coordinates: readonly (string | null | undefined)[] | null, name?: string): MapLocation | null {
  const [lat, lng] = coordinates?.map(Number) ?? []
  if (lat === undefined || lng === undefined || !isValidLatLng(lat, lng)) return null
  return { lat, lng, locationLabel: formatLocationLabel(lat, lng, name) }
}

const found = (pattern: RegExp, text: string) => pattern.exec(text)?.slice(1, 3) ?? null

const queryOf = (link: string) => parseUrl(link)?.searchParams ?? null

const parseCoordinatePair = (text: string) => locationOf(found(PAIR, text.trim()))

function parseOpenStreetMapLink(text: string): MapLocation | null {
  const shown = locationOf(found(OPEN_STREET_MAP_VIEW, text), 'OpenStreetMap')
  if (shown) return shown
  const query = queryOf(text)
  const marker = [query?.get('mlat'), query?.get('mlon')]
  return marker.every(Boolean) ? locationOf(marker, 'OpenStreetMap') : null
}

function parseGoogleMapsLink(text: string): MapLocation | null {
  const link = decodeUriSafe(text)
  const place = /\/place\/([^/@]+)/.exec(link)?.[1]
  const name = place && decodeUriSafe(place.replaceAll('+', ' '))
  const shown =
    locationOf(found(GOOGLE_CENTRE, link), name || 'Google Maps') ?? locationOf(found(GOOGLE_PIN, link), 'Google Maps')
  if (shown) return shown
  const query = queryOf(link.startsWith('http') ? link : `https://${link}`)
  const sought = query?.get('q') || query?.get('query') || query?.get('ll')
  const pair = [sought, query?.get('destination')].map((part) => part && parseCoordinatePair(decodeUriSafe(part)))
  const point = pair.find(Boolean)
  return point ? { ...point, locationLabel: formatLocationLabel(point.lat, point.lng, 'Google Maps') } : null
}

type Parser = (text: string) => MapLocation | null

/** The parser for text that is not a pair of coordinates, and the message to show if no place is found. */
function howToRead(pasted: string): [parse: Parser | null, error: string] {
  if (!pasted) return [null, 'Paste a map link or coordinates']
  if (SHORT_GOOGLE_LINK.test(pasted)) {
    return [
      null,
      'Short Google links can’t be read here. Open the link → Share → Copy link (full URL), or paste lat, lng.',
    ]
  }
  if (OPEN_STREET_MAP.test(pasted)) {
    return [parseOpenStreetMapLink, 'Couldn’t read that OSM link. Use the browser URL with #map=zoom/lat/lng.']
  }
  if (GOOGLE_MAPS.test(pasted)) {
    return [
      parseGoogleMapsLink,
      'Couldn’t read coordinates from that Google link. Right‑click the pin → Copy coordinates, or paste lat, lng.',
    ]
  }
  return [
    pasted.includes('@') ? parseGoogleMapsLink : parseCoordinatePair,
    'Paste a Google Maps or OpenStreetMap link, or coordinates like 28.6139, 77.2090',
  ]
}

export function parseMapLocation(text: string): MapParseResult {
  const pasted = text.trim()
  const [parse, error] = howToRead(pasted)
  const value = parse && (parseCoordinatePair(pasted) ?? parse(pasted))
  return value ? { ok: true, value } : { ok: false, error }
}

const googleSearch = (encodedQuery: string) => `https://www.google.com/maps/search/?api=1&query=${encodedQuery}`

export const googleMapsSearchUrl = (query = '') => googleSearch(encodeURIComponent(query.trim() ? query : 'school'))

export const googleMapsPointUrl = (lat: number, lng: number) => googleSearch(`${lat}%2C${lng}`)

export const openStreetMapUrl = (lat = 28.6139, lng = 77.209) => `https://www.openstreetmap.org/#map=15/${lat}/${lng}`
