export { openBill } from './bill'
