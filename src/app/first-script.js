// Part of the HTML page. It runs before everything else and also in very old browsers, so it uses no imports and no new
// syntax.

// Set the dark theme before the first paint, otherwise every start flashes white.
try {
  if (localStorage.getItem('velmora-theme') === 'dark') document.documentElement.classList.add('dark')
} catch {}
// Start reading the user's saved queries while the code loads. `savedQueries.ts` uses the result.
try {
  if (localStorage.getItem('tv_admin_session_v1')) {
    window.savedRecords = new Promise(function (resolve, reject) {
      var opening = indexedDB.open('tavrin-admin')
      // The database does not exist yet. Abort, because `savedQueries.ts` creates it.
      opening.onupgradeneeded = function () {
        opening.transaction.abort()
      }
      opening.onerror = reject
      opening.onsuccess = function () {
        try {
          var store = opening.result.transaction('query-cache').objectStore('query-cache')
          var keys = store.getAllKeys()
          store.getAll().onsuccess = function (event) {
            opening.result.close()
            resolve(
              event.target.result.map(function (value, index) {
                return [keys.result[index], value]
              }),
            )
          }
        } catch (error) {
          reject(error)
        }
      }
    })
    window.savedRecords.catch(function () {})
  }
} catch {}
// Chrome 109, the last version for Windows 7, which many offices use, lacks these methods.
;[
  ['toReversed', 'reverse'],
  ['toSorted', 'sort'],
  ['toSpliced', 'splice'],
].forEach(function (names) {
  var change = Array.prototype[names[1]]
  if (Array.prototype[names[0]]) return
  Object.defineProperty(Array.prototype, names[0], {
    value: function () {
      var copy = this.slice()
      change.apply(copy, arguments)
      return copy
    },
  })
})

function insteadOfStarting(title, text) {
  document.getElementById('app').innerHTML =
    '<main class="tv-message-page" role="alert"><h1 class="tv-message-page__title">' +
    title +
    '</h1><p class="tv-message-page__detail">' +
    text +
    '</p></main>'
}

if (!window.CSS || !CSS.supports('container-type', 'inline-size')) {
  addEventListener('DOMContentLoaded', function () {
    insteadOfStarting(
      'This browser is too old',
      'Tavrin Admin needs Chrome or Edge 109, Firefox 121, Safari 16.4 or newer.',
    )
  })
}

// During a deployment a file may be missing, and the browser caches the error page in its place. Reload all files past
// the cache.
function fetchAllAgain() {
  var files = [].map.call(document.querySelectorAll('script[src], link[href]'), function (tag) {
    return fetch(tag.src || tag.href, { cache: 'reload' }).catch(function () {})
  })
  void Promise.all(files).then(function () {
    location.reload()
  })
}

addEventListener(
  'error',
  function (event) {
    if (event.target.type !== 'module') return
    insteadOfStarting('Tavrin Admin could not start', 'Part of the app could not be loaded.')
    var button = document.createElement('button')
    button.type = 'button'
    button.className = 'tv-button tv-button--primary tv-button--lg tv-message-page__action'
    button.textContent = 'Try again'
    button.onclick = fetchAllAgain
    document.querySelector('main').append(button)
  },
  true,
)
