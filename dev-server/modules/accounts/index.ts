import './agreements'
import './login'
import './records'
import './security'
import './seed'
import './versions'

export { LOOKED_AT, setSwitch } from './records'
