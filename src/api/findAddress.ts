import { findAddressesWith } from '@/platform/location/finder'
import { addressOfPoint } from './map'

// Registers reverse geocoding: a browser knows its coordinates, but not the address.
findAddressesWith(async (latitude, longitude) => {
  const { data } = await addressOfPoint({ latitude, longitude }, { quiet: true })
  return data
})
