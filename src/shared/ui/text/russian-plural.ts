/** The forms after 1, 2 and 5. */
export interface PluralForms {
  one: string
  few: string
  many: string
}

const rules = new Intl.PluralRules('ru-RU')

/** 1 серия, 2 серии, 5 серий, 1,5 серии */
export function russianPlural(count: number, forms: PluralForms): string {
  // The check below also narrows the type, so that `forms[category]` can only be one, few or many.
  const category = rules.select(count)
  if (category === 'zero' || category === 'two') {
    throw new RangeError('Unexpected Russian plural category')
  }
  // Fractions fall under "other": 1.5 takes the form of 2.
  return category === 'other' ? forms.few : forms[category]
}
