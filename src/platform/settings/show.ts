import { cover } from '../feedback/cover'
import { inSettings } from '../pages/front'
import SettingsScreen from './SettingsScreen.vue'

/** Opens the settings that a desk plays. The app goes to the background meanwhile. */
export async function showSettings(): Promise<void> {
  if (inSettings.value) return
  inSettings.value = true
  await cover(SettingsScreen)
  inSettings.value = false
}
