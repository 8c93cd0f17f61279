import { expect, test } from 'vitest'
import { readSchedule, type WeeklyPractice } from './schedules'

const names = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat']
const clock = (minutes: number) => `${Math.floor(minutes / 60)}:${String(minutes % 60).padStart(2, '0')}`
const shown = ({ weekday, start, minutes, location }: WeeklyPractice) =>
  `${names[weekday]} ${clock(start)} ${minutes}${location ? ` ${location}` : ''}`

test.each([
  [
    'We practice Monday, Tuesday, Wednesday, Friday at 6 AM. Also, Saturdays 8 AM',
    ['Mon 6:00 60', 'Tue 6:00 60', 'Wed 6:00 60', 'Fri 6:00 60', 'Sat 8:00 60'],
  ],
  [
    'Mon-Thu 6-7:30am at the boathouse',
    ['Mon', 'Tue', 'Wed', 'Thu'].map((day) => `${day} 6:00 90 Boathouse`),
  ],
  ['Mon & Wed 6 AM, Saturday 8 AM for 2 hours', ['Mon 6:00 60', 'Wed 6:00 60', 'Sat 8:00 120']],
  ['Mon 6 AM and Sat 8 AM for 2 hours each. Arrive 15 minutes early', ['Mon 6:00 120', 'Sat 8:00 120']],
  ['Tuesday 6 PM for 2 hours, Thursday for 1 hour', ['Tue 18:00 120', 'Thu 18:00 60']],
  ['Mon & Wed 3:30-5:30pm. Wednesdays we lift for 45 minutes', ['Mon 15:30 120', 'Wed 15:30 120']],
  ['Tuesdays at 6 a.m. and 5:30 p.m. for 90 minutes', ['Tue 6:00 90', 'Tue 17:30 90']],
  [
    'J16a Tues & Thurs 6:15p-8p, group 2a Sat 7a, Sun 5p.m.',
    ['Tue 18:15 105', 'Thu 18:15 105', 'Sat 7:00 60', 'Sun 17:00 60'],
  ],
  [
    'Mon: race pace, 6 AM. Wed 6 AM at Regatta Point. Races on Saturdays. Sun: regatta',
    ['Mon 6:00 60 Regatta Point', 'Wed 6:00 60 Regatta Point'],
  ],
  ['6 AM on Mondays, 7 AM on Tuesdays', ['Mon 6:00 60', 'Tue 7:00 60']],
  ['Wed from 4 to 6, Sat 11-1 pm', ['Wed 16:00 120', 'Sat 11:00 120']],
  [
    'Monday at 5 PM at Green Lake for 2 hours\nSunday 18:30 in the gym, 1h30',
    ['Mon 17:00 120 Green Lake', 'Sun 18:30 90 Gym'],
  ],
  ['Weekends at 9 in the morning. Each practice lasts an hour and a half.', ['Sat 9:00 90', 'Sun 9:00 90']],
  [
    'Fri 23:00-1:00, Sat 9 PM to midnight. Sun 6 AM - 2 hours',
    ['Fri 23:00 120', 'Sat 21:00 180', 'Sun 6:00 120'],
  ],
  ['Mondays 8 to 6 AM', []],
  ['Mondays 5 to 6:30, Tuesdays 4 to 5:30', ['Mon 5:00 90', 'Tue 16:00 90']],
  ['Mondays at 6 AM. Also Wednesdays', ['Mon 6:00 60', 'Wed 6:00 60']],
  ['every day at noon', ['Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat', 'Sun'].map((day) => `${day} 12:00 60`)],
  ['5:45 AM Monday to Tuesday, and 7:30 on Saturday', ['Mon 5:45 60', 'Tue 5:45 60', 'Sat 7:30 60']],
  ['M/W/F 0530-0700', ['Mon 5:30 90', 'Wed 5:30 90', 'Fri 5:30 90']],
  ['M W F 6 AM, T & Th 5 PM', ['Mon 6:00 60', 'Wed 6:00 60', 'Fri 6:00 60', 'Tue 17:00 60', 'Thu 17:00 60']],
  ['M T Th F 6 AM', ['Mon 6:00 60', 'Tue 6:00 60', 'Thu 6:00 60', 'Fri 6:00 60']],
  [
    'M-Th 4-6pm, F 3:30p, Sa 7a w/ coffee',
    [...['Mon', 'Tue', 'Wed', 'Thu'].map((day) => `${day} 16:00 120`), 'Fri 15:30 60', 'Sat 7:00 60'],
  ],
  ['Weekdays 6 AM except T/Th', ['Mon 6:00 60', 'Wed 6:00 60', 'Fri 6:00 60']],
  ['M/W/F off, T/Th 6 AM', ['Tue 6:00 60', 'Thu 6:00 60']],
  ['M-F 6a, 90 m, no practice W', ['Mon 6:00 90', 'Tue 6:00 90', 'Thu 6:00 90', 'Fri 6:00 90']],
  ['Mon-Wed-Fri 6 AM', ['Mon 6:00 60', 'Wed 6:00 60', 'Fri 6:00 60']],
  ['Monday evenings 6-8, Tuesday at 7 in the evening', ['Mon 18:00 120', 'Tue 19:00 60']],
  [
    'Every day except Wednesday and weekends at 6 AM',
    ['Mon 6:00 60', 'Tue 6:00 60', 'Thu 6:00 60', 'Fri 6:00 60'],
  ],
  ['Weekdays 6 AM except Tue-Thu. Wednesday 5 PM', ['Mon 6:00 60', 'Fri 6:00 60', 'Wed 17:00 60']],
  [
    'Fri to Sun at 8 AM at the boathouse, no practice Sun',
    ['Fri 8:00 60 Boathouse', 'Sat 8:00 60 Boathouse'],
  ],
  ['We don’t practice on Sundays. Otherwise every weekend at 9 AM', ['Sat 9:00 60']],
  ['Sundays off. Saturdays 8 AM, no parking', ['Sat 8:00 60']],
  ['Mon 6 AM, Wed: no practice, Fri cancelled. Sat 7 AM', ['Mon 6:00 60', 'Sat 7:00 60']],
  ['We start in March, Mondays at 6 AM', ['Mon 6:00 60']],
  ['Monday 3/15 at 6 AM, Tuesday 7 AM from 1 March', ['Mon 6:00 60', 'Tue 7:00 60']],
  ['Every day at 6 AM, except Sunday at 8 AM', []],
  ['Daily 6 AM and 5 PM, no practice Sunday morning', []],
  ['Mondays, not before 6 AM', []],
  ['Every other Monday at 6 AM', []],
  ['Mondays at 6 AM for 100000 hours', []],
  [
    'Practice starts at 6:15 AM every weekday and ends at 8',
    ['Mon', 'Tue', 'Wed', 'Thu', 'Fri'].map((day) => `${day} 6:15 105`),
  ],
  ['On Saturdays we start at 9 and go until noon. Up to 8 athletes', ['Sat 9:00 180']],
  ['Mondays 6 AM, Tuesdays 5 PM. We finish at 7:30', ['Mon 6:00 90', 'Tue 17:00 150']],
  ['Every morning, Monday to Wednesday, at 6', ['Mon 6:00 60', 'Tue 6:00 60', 'Wed 6:00 60']],
  ['Every morning at 6, Monday to Wednesday', []],
  ['Saturday and Sunday at 8 every morning', ['Sat 8:00 60', 'Sun 8:00 60']],
  [
    'Every evening at 6, and Tuesdays also at 6 AM',
    [...['Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat', 'Sun'].map((day) => `${day} 18:00 60`), 'Tue 6:00 60'],
  ],
  [
    'Monday 6 AM 10k steady, Tuesday 6 AM 6x1000m with 3 min rest, Thursday 5 PM weights',
    ['Mon 6:00 60', 'Tue 6:00 60', 'Thu 17:00 60'],
  ],
  [
    'Mon: 2x20 min @ 20 spm at 6am, Wed: 8x500m/1:30 rest at 6am. Sundays 20 miles at 8',
    ['Mon 6:00 60', 'Wed 6:00 60', 'Sun 8:00 60'],
  ],
  ['Weekdays from 3 to 5:30, except Wednesdays when we lift from 3 to 4', []],
  [
    'Monday 6 AM at the boathouse on the lake. Saturday 9 AM to 11 AM on the water',
    ['Mon 6:00 60 Boathouse', 'Sat 9:00 120 Water'],
  ],
  [
    'Tues 6:15p-8p, on the water by 6:30. Thurs 6 PM, back by 7',
    ['Tue 18:15 105 Water', 'Thu 18:00 60 Water'],
  ],
  ['6 AM on Mondays, on the water by 6:15', ['Mon 6:00 60 Water']],
  [
    'Be there at 5:45 AM Monday and Tuesday. On the water by 6. By 7 AM on Saturdays',
    ['Mon 5:45 60 Water', 'Tue 5:45 60 Water', 'Sat 7:00 60 Water'],
  ],
  ['Mondays ending at 8', []],
  [
    '6 AM every day, Tuesday and Thursday also 5 PM',
    [
      ...['Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat', 'Sun'].map((day) => `${day} 6:00 60`),
      'Tue 17:00 60',
      'Thu 17:00 60',
    ],
  ],
  ['Mondays at 6 or 7 AM', []],
  ['Mondays at 6 AM for 0 hours', []],
  ['Mon 6 AM for 1 hour 30 minutes, Tue 6 AM for half an hour', ['Mon 6:00 90', 'Tue 6:00 30']],
  ['Saturdays with 8 athletes at 7 AM', ['Sat 7:00 60']],
  ['Mondays at 6 AM, except Mondays', []],
  ['We row 3 times a week with 8 athletes', []],
  ['Monday and Wednesday', []],
  ['at 6 AM', []],
  ['Monday at 45:99', []],
])('%s', (text, practices) => {
  expect(readSchedule(text).map(shown)).toEqual(practices)
})
