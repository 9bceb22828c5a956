import './agreements'
import './login'
import './records'
import './seed'
