import './certificates'
import './exams'
import './lists'
import './records'
import './seed'
import './weekly'

/**
 * Courses, exams and certificates. What a user has achieved is derived from finished lessons and passed exams:
 * certificates, badges and reminders.
 */
