/** Requests of providers and engineers to change an order. */
import './amounts'
import './lists'
import './problems'
import './seed'
