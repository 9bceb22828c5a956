import './login'
import './seed'
