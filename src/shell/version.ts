/*
 * Compares the published version file with the first version seen in this run, and asks for a
 * restart or reload when they differ.
 */
import { alert } from '@/core/feedback'
import { settings } from '@/core/settings'
import { phone } from './NativeBridge'

let remembered = ''
let asking = false

async function compareFederationVersion(version?: string) {
  // The first version that arrives becomes the baseline and stays, so the first check never asks.
  remembered ||= version ?? ''
  // `asking` keeps a further check from opening a second dialog while one is unanswered.
  if (!version || version === remembered || asking) return
  const bridge = phone()
  bridge?.listFrames().forEach(({ name }) => bridge.closeFrame(name))
  asking = true
  await alert({
    message: `检测到系统升级，需要${bridge ? '重启APP' : '刷新页面'}进行更新。给您带来的不便深感抱歉`,
    mustAnswer: true,
  })
  asking = false
  if (bridge) bridge.restartApp()
  else location.reload()
}

/** A release published while the app runs asks for a restart. */
export async function checkFederationVersion() {
  const folder = settings.VUE_APP_ENV === 'test' ? 'test-modulefederation' : 'modulefederation'
  try {
    // The changing `date` gives each request its own URL, so a cached copy is not reused.
    const response = await fetch(`${settings.VUE_APP_VERSION_URL || '.'}/${folder}/version.json?date=${Date.now()}`)
    await compareFederationVersion((await response.json())?.version)
  } catch (problem) {
    console.warn('version file', problem)
  }
}
