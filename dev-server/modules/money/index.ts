import './agreement'
import './tax'
