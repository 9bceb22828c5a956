/** What providers and engineers ask the maker to change about an order. */
import './amounts'
import './problems'
import './seed'
