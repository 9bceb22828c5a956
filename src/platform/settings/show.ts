import { cover } from '../feedback/cover'
import { inSettings } from '../pages/front'
import SettingsScreen from './SettingsScreen.vue'

/** The app waits behind it, and its pages show anew afterwards. */
export async function showSettings(): Promise<void> {
  if (inSettings.value) return
  inSettings.value = true
  await cover(SettingsScreen)
  inSettings.value = false
}
