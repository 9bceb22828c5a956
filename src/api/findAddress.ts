import { findAddressesWith } from '@/platform/location/finder'
import { addressOfPoint } from './map'

// A browser knows where it is, but not what the place is called.
findAddressesWith(async (latitude, longitude) => {
  const { data } = await addressOfPoint({ latitude, longitude }, { quiet: true })
  return data
})
