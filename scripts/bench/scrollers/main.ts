/*
 * Mounts the scroller that the hash names, ours by default, and starts recording frames.
 */
import { createApp } from 'vue'
import { watchFrames } from '../frames'
import General from './General.vue'
import Ours from './Ours.vue'

createApp(location.hash === '#general' ? General : Ours).mount('#app')
watchFrames()
