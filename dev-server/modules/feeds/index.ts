import './feeds'
import './posters'
import './salons'
import './seed'
