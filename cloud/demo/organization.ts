/** The people of the café and its two other houses, as they find each other in the companion edition. */
export const organization = {
  name: 'Harbor Café',
  description: 'Three houses around Casco Bay',
  /** Of the demo team, who look after it. */
  managers: ['Elena', 'Marcus'],
  team: ['Aisha', 'Tom'],
  /** Has an account, and an invitation to answer. */
  invited: 'clara@mail.example',
  /** Colleagues without an account here, and how they look. */
  colleagues: {
    'Priya Nair': '👩🏽',
    'Jonas Weber': '👱🏼‍♂️',
    'Grace Okafor': '👩🏿',
    'Ben Carter': '👨🏼',
    'Walter Hughes': '👴🏻',
    'Samira Haddad': '🧕🏽',
    'Diego Santos': '👨🏽',
    'Ruth Abbott': '👵🏼',
    'Kofi Mensah': '👨🏾',
    'Ida Lund': '👱🏻‍♀️',
    'Leo Martin': '👦🏻',
  },
  /** By the name of a group: who works there, and the groups inside it. */
  groups: {
    'Old Port': {
      people: ['Elena'],
      groups: {
        Counter: { people: ['Aisha', 'Tom', 'Priya', 'Jonas'] },
        Kitchen: { people: ['Walter', 'Ruth', 'Kofi'] },
      },
    },
    'Munjoy Hill': {
      people: ['Marcus'],
      groups: { Counter: { people: ['Grace', 'Ben', 'Samira'] }, Kitchen: { people: ['Diego', 'Ida'] } },
    },
    Roastery: {
      groups: { Roasting: { people: ['Kofi', 'Leo'] }, Deliveries: { people: ['Tom', 'Leo'] } },
    },
  },
  /** The oldest first; who has read it, by first name. */
  messages: [
    {
      by: 'Elena',
      hoursAgo: 50,
      title: 'New menu from Monday',
      body: 'The lobster roll is back, and the soup of the day is tomato. Tasting for everybody on Sunday at five.',
      to: ['Harbor Café'],
      priority: 'normal',
      readBy: ['Marcus', 'Aisha', 'Tom', 'Priya', 'Jonas', 'Grace', 'Ben', 'Walter', 'Samira', 'Diego', 'Ida'],
    },
    {
      by: 'Marcus',
      hoursAgo: 3,
      title: 'Oven at Old Port is out until noon',
      body: 'Munjoy Hill bakes for both houses this morning. Please ring before you send somebody over.',
      to: ['Old Port', 'Munjoy Hill'],
      priority: 'high',
      readBy: ['Elena', 'Walter', 'Ruth', 'Grace', 'Diego'],
    },
  ],
};

interface Group {
  people?: string[];
  groups?: Record<string, Group>;
}
export type Groups = Record<string, Group>;
