/* What every partner's page does with the phone: fills in what it was opened with, tells, and closes. */
const params = Object.fromEntries(new URLSearchParams(location.search))
const fill = () => {
  for (const place of document.querySelectorAll('[data-param]')) place.textContent = params[place.dataset.param] || '—'
}
const tell = (event, fields) => {
  if (!window.phone) return history.length > 1 ? history.back() : window.close()
  if (event) phone.sendAppEvent(event, fields)
  else phone.closeFrame()
}
document.addEventListener('click', ({ target }) => {
  const control = target.closest('[data-tell]')
  if (control) tell(control.dataset.tell, JSON.parse(control.dataset.fields))
})
window.apiready = () => {
  Object.assign(params, phone.pageParam)
  fill()
  const back = document.querySelector('header [data-tell]')
  if (!back) return
  document.body.style.setProperty('--top', phone.safeArea.top + 'px')
  phone.onEngineEvent('keyback', () => back.click())
}
fill()
