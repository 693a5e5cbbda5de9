/// <reference types="vite/client" />

declare const __SETTINGS__: Record<string, string>
/** True in the builds that `npm start` makes; a release carries neither the stand-in platform nor its phone. */
declare const __STANDIN__: boolean

declare module 'postcss-pxtorem'
