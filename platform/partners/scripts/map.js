/* A map in place of the map service's: streets that are nowhere, one district, and the phone's position in it. */
;(() => {
  // The one position that the phone ever reports here, wherever it is.
  const here = { lng: 104.0665, lat: 30.5723 }
  // The order of the fields matters: the geocoder joins the values into one address,
  // 四川省成都市武侯区天府大道88号.
  const place = { province: '四川省', city: '成都市', district: '武侯区', street: '天府大道', streetNumber: '88号' }
  const streets =
    'data:image/svg+xml,' +
    encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" width="240" height="240"><rect width="240" height="240" fill="#f2efe9"/>
    <rect x="130" y="20" width="80" height="64" rx="8" fill="#cfe6c4"/><path d="M0 150q70-40 130 10t110-10" fill="none" stroke="#b7d7ee" stroke-width="16"/>
    <path d="M0 100h240M60 0v240M180 0v240M0 210h240" stroke="#fff" stroke-width="10"/></svg>`)

  class Point {
    /**
     * Converts both values, so coordinates may also come as strings.
     */
    constructor(lng, lat) {
      Object.assign(this, { lng: Number(lng), lat: Number(lat) })
    }
  }

  class Marker {
    constructor(point) {
      this.point = point
    }
  }

  // Hides the built-in `Map` within this function. Nothing is projected: moving the map only
  // shifts a picture and the pins on it by pixels.
  class Map {
    constructor(container) {
      this.box = typeof container === 'string' ? document.getElementById(container) : container
      if (!this.box) throw new Error('no element for the map')
      this.offset = { x: 0, y: 0 }
      this.dragging = true
      Object.assign(this.box.style, {
        position: 'relative',
        overflow: 'hidden',
        background: `url("${streets}") center`,
        touchAction: 'none',
      })
      // `buttons` is 0 while nothing is pressed, so mere hovering moves nothing. `touchAction:
      // 'none'` above keeps the browser from taking a finger's drag for scrolling.
      this.box.addEventListener('pointermove', ({ buttons, movementX, movementY }) => {
        if (buttons && this.dragging) this.shift(movementX, movementY)
      })
    }

    /**
     * Adds to the offset so far, then moves the background and the pins together. The -50% and
     * -100% put the tip of a pin, not its corner, on the spot.
     */
    shift(x, y) {
      this.offset = { x: this.offset.x + x, y: this.offset.y + y }
      this.box.style.backgroundPosition = `calc(50% + ${this.offset.x}px) calc(50% + ${this.offset.y}px)`
      for (const pin of this.box.children)
        pin.style.transform = `translate(calc(-50% + ${this.offset.x}px), calc(-100% + ${this.offset.y}px))`
    }

    /**
     * Shifting by the negative offset brings it back to zero; the zoom is ignored.
     */
    centerAndZoom(point) {
      this.centre = point
      this.shift(-this.offset.x, -this.offset.y)
    }

    /**
     * A pin starts in the middle whatever its point is; the coordinates show only in its title.
     */
    addOverlay({ point }) {
      const pin = document.createElement('div')
      pin.title = `${point.lng}, ${point.lat}`
      pin.style.cssText = 'position:absolute;left:50%;top:50%'
      pin.innerHTML =
        '<svg width="32" height="40" viewBox="0 0 32 40"><path d="M16 0a16 16 0 0 1 16 16c0 11-16 24-16 24S0 27 0 16A16 16 0 0 1 16 0Z" fill="#e03131"/><circle cx="16" cy="16" r="6" fill="#fff"/></svg>'
      this.box.append(pin)
      // Moves nothing, but gives the new pin its transform and the present offset.
      this.shift(0, 0)
    }

    disableDragging() {
      this.dragging = false
    }
  }

  class Geolocation {
    getStatus() {
      // Zero is the map service's status for success.
      return 0
    }
    getCurrentPosition(found) {
      // Answers later, as a real lookup would, and with `this` set, so that the callback can call
      // `this.getStatus()`.
      setTimeout(() => found.call(this, { point: new Point(here.lng, here.lat) }))
    }
  }

  // Gives the same address for any point and hands the point back unchanged.
  class Geocoder {
    getLocation(point, found) {
      setTimeout(() => found({ point, address: Object.values(place).join(''), addressComponents: place }))
    }
  }

  window.BMap = { Map, Point, Marker, Geolocation, Geocoder }
})()
