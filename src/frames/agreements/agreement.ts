/*
 * Fills the page with the privacy policy or a user agreement, as the body's `data-text` says.
 */
import { phone } from '@/shell/NativeBridge'
import { onReady, part } from '../frame'
import { privacyPolicy, userAgreement } from './texts'

const { text = '' } = document.body.dataset
const sections = text === 'privacy' ? privacyPolicy : userAgreement(text)
/**
 * Set as `textContent`, so any markup in the words would show as plain characters.
 */
const line = (tag: 'h2' | 'p', textContent: string) => Object.assign(document.createElement(tag), { textContent })
part('text').append(
  ...sections.flatMap(([heading, ...paragraphs]) => [
    line('h2', heading),
    ...paragraphs.map((words) => line('p', words)),
  ]),
)
part('back').onclick = () => phone()?.closeWindow()

// The inset comes from the phone, so it has to wait until that is ready.
onReady(({ safeArea }) => document.body.style.setProperty('--bar', `${safeArea.top}px`))
