/* A video box in place of the vendor's player: it counts the time of a film that isn't there. */
window.Aliplayer = class {
  constructor({ id, cover, height }, ready) {
    this.box = document.getElementById(id)
    if (!this.box) throw new Error(`no element ${id}`)
    this.seconds = 0
    this.box.innerHTML =
      '<div class="standin-player"><img alt=""><button type="button" aria-label="播放"></button><time>00:00</time></div>'
    this.view = this.box.firstChild
    this.view.style.height = height
    const picture = this.view.querySelector('img')
    if (cover) picture.src = cover
    else picture.remove()
    this.view.querySelector('button').onclick = () => (this.timer ? this.pause() : this.play())
    // Waits until the constructor has returned, so that `ready` can already use the variable the
    // player is assigned to.
    setTimeout(() => ready?.(this))
  }

  play() {
    // Stops a timer that is still running; two at once would count two seconds in one.
    this.pause()
    this.view.classList.add('playing')
    this.timer = setInterval(() => this.show(this.seconds + 1), 1000)
  }

  pause() {
    clearInterval(this.timer)
    this.timer = undefined
    this.view.classList.remove('playing')
  }

  replay() {
    this.show(0)
    this.play()
  }

  dispose() {
    // Without this the timer would go on counting after the box is gone.
    this.pause()
    this.view.remove()
  }

  show(seconds) {
    this.seconds = seconds
    // Cuts minutes and seconds out of the ISO time: 75 seconds become 01:15.
    this.view.querySelector('time').textContent = new Date(seconds * 1000).toISOString().slice(14, 19)
  }
}
