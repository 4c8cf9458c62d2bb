import { expect, test } from 'vitest'
import { parseMapLocation } from './mapLocation.ts'

const google = 'https://www.google.com/maps'
const osm = 'https://www.openstreetmap.org/'

test.each([
  ['28.6139, 77.2090', 28.6139, 77.209, '28.61390, 77.20900'],
  ['28.6139 77.2090 the gate', 28.6139, 77.209, '28.61390, 77.20900'],
  ['90,-180', 90, -180, '90.00000, -180.00000'],
  [`${osm}#map=17/18.62/74.05`, 18.62, 74.05, 'OpenStreetMap (18.62000, 74.05000)'],
  [`${osm}?mlat=18.6&mlon=74.1#map=17.5/18.62/74.05`, 18.6, 74.1, 'OpenStreetMap (18.60000, 74.10000)'],
  [
    `${google}/place/Green+Park+Gate/@28.6,77.2,17z/data=!3d28.7!4d77.3`,
    28.6,
    77.2,
    'Green Park Gate (28.60000, 77.20000)',
  ],
  [`${google}/place/50%25+Off+Store/@28.6,77.2,17z`, 28.6, 77.2, '50% Off Store (28.60000, 77.20000)'],
  [`${google}/data=!3d28.7!4d77.3`, 28.7, 77.3, 'Google Maps (28.70000, 77.30000)'],
  ['maps.google.co.in/?q=28.6%2C77.2', 28.6, 77.2, 'Google Maps (28.60000, 77.20000)'],
  [`${google}/dir/?api=1&q=School&destination=28.6,77.2`, 28.6, 77.2, 'Google Maps (28.60000, 77.20000)'],
  ['https://else.example/@28.6,77.2', 28.6, 77.2, 'Google Maps (28.60000, 77.20000)'],
])('finds the place in %s', (text, lat, lng, locationLabel) => {
  expect(parseMapLocation(` ${text} `)).toEqual({ ok: true, value: { lat, lng, locationLabel } })
})

test.each([
  [' ', 'Paste a map link or coordinates'],
  ['https://maps.app.goo.gl/x 28.6, 77.2', 'Short Google links'],
  [`${osm}#map=17.5/18.62/74.05`, 'OSM link'],
  [`${google}/place/School`, 'that Google link'],
  ['91, 10', 'Paste a Google Maps or OpenStreetMap link'],
  ['28.6, 77.2, India', 'Paste a Google Maps or OpenStreetMap link'],
  ['gate@school.example', 'Paste a Google Maps or OpenStreetMap link'],
])('says what to paste instead of "%s"', (text, error) => {
  expect(parseMapLocation(text)).toEqual({ ok: false, error: expect.stringContaining(error) as string })
})
