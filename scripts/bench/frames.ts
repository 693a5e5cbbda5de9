declare global {
  interface Window {
    takeFrames(): { times: number[]; mostRows: number }
  }
}

/** Runs in the page: the time of each frame's work, from its beginning until it's painted, and the most rows drawn. */
export function watchFrames() {
  const painted = new MessageChannel()
  let times: number[] = []
  let mostRows = 0
  let began = 0
  const begin = (now: number) => {
    began = now
    painted.port2.postMessage(null)
  }
  painted.port1.onmessage = () => {
    times.push(performance.now() - began)
    mostRows = Math.max(mostRows, document.querySelectorAll('article').length)
    requestAnimationFrame(begin)
  }
  requestAnimationFrame(begin)
  window.takeFrames = () => {
    const taken = { times, mostRows }
    times = []
    return taken
  }
}
