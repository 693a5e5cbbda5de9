/*
 * Builds the pages of the user agreement and the privacy policy from the texts that the app's own
 * source holds.
 */
import { privacyPolicy, userAgreement, type Section } from '../../src/frames/agreements/texts.ts'
import { html, site } from './template.ts'

/**
 * Returns a function, so the page is put together when asked for. A section is an array whose
 * first entry is the heading.
 */
const agreement = (title: string, sections: Section[]) => () =>
  site({
    title,
    body: html`
      <article>
        <h1>${title}</h1>
        <p class="note">更新日期：2024 年 6 月 1 日</p>
        ${sections.map(
          ([heading, ...paragraphs]) => html`
            <h2>${heading}</h2>
            ${paragraphs.map(
              (text) => html`
                <p>${text}</p>
              `,
            )}
          `,
        )}
      </article>
    `,
  })

export const agreements = {
  'agreements/muvUserAgreement': agreement('Muvora用户协议', userAgreement('Muvora')),
  'agreements/muvkhd': agreement('Muvora隐私政策', privacyPolicy),
}
