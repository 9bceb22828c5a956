/** What providers and engineers ask the maker to change about an order. */
import './amounts'
import './lists'
import './problems'
import './seed'
