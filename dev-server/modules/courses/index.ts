import './certificates'
import './exams'
import './lists'
import './records'
import './seed'
import './weekly'

/** What people learn. All that can be told from lessons learned and exams taken is: certificates, badges, reminders. */
