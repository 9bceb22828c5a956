import { clearLeftovers } from '@/platform/files/leftovers'
import { clearOldDrafts } from '@/session/oldDrafts'

// Runs once, when it is imported: the files of a deleted draft are leftovers, too.
clearOldDrafts()
void clearLeftovers()
