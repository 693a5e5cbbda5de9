import { $qivFrame } from './frameWindow'

/** Links in texts of the platform open as pages from outside do; the app itself stays where it is. */
export const catchMarkupLinks = () =>
  document.addEventListener('click', (event) => {
    const link = (event.target as Element).closest<HTMLAnchorElement>('a[href]')
    if (!link || /^(tel|sms|mailto):/.test(link.protocol)) return
    event.preventDefault()
    $qivFrame.open({ name: 'commonFrame', url: link.href })
  })
