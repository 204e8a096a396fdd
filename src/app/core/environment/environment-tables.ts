/**
 * Holds the fixed choices for licence classes and kinds of job, as plain lists that
 * `EnvironmentManagerService` hands on under its own field names. Nothing here computes at run
 * time beyond building the class list once, when the module loads. The lists are shared and
 * mutable, so a change made by one reader shows for the others.
 */
export interface LicenceClass {
  text: string;
  value: string;
}

/** A kind of job. Stored jobs carry `value` as their subtype, the creation form works with `idValue`. */
export interface JobTypeOption {
  id: number;
  name: string;
  idValue: string;
  value: string;
  value_type: 'delivery' | 'disposal';
  accent: string;
  backgroundColor: string;
  icon: string;
  img: string;
  disabled: boolean;
  verTwo?: boolean;
}

/**
 * Spreading the string yields one entry per letter: `A` becomes the text "Class A" with the value
 * `A`.
 */
export const licenceClasses: LicenceClass[] = [...'ABCDEFGKLMNORZT'].map((letter) => ({
  text: `Class ${letter}`,
  value: letter,
}));

const pictures = 'assets/img/create_job/';

/**
 * Look entries up by a key, not by position, as the ids skip 3. `idValue` and `value` differ for
 * some kinds (`new_big` and `retail`) and agree for others (`donation`), so mixing them up fails
 * only for some jobs.
 */
export const jobTypeOptions: JobTypeOption[] = [
  {
    id: 1,
    name: 'New',
    idValue: 'new_big',
    value: 'retail',
    value_type: 'delivery',
    accent: 'yellow',
    backgroundColor: '#00A5E2',
    icon: 'delivery-truck',
    img: `${pictures}ico_midsized_to_big.png`,
    disabled: false,
    verTwo: true,
  },
  {
    id: 2,
    name: 'Used',
    idValue: 'used_big',
    value: 'as_is',
    value_type: 'delivery',
    accent: 'yellow',
    backgroundColor: '#FFDC00',
    icon: 'delivery-truck',
    img: `${pictures}ico_midsized_to_big1.png`,
    disabled: false,
  },
  {
    id: 4,
    name: 'Junk & Debris',
    idValue: 'debris',
    value: 'waste',
    value_type: 'disposal',
    accent: 'orange',
    backgroundColor: '#EC6608',
    icon: 'trash-bags',
    img: `${pictures}ico_junk_small.png`,
    disabled: false,
    verTwo: true,
  },
  {
    id: 5,
    name: 'Donation',
    idValue: 'donation',
    value: 'donation',
    value_type: 'disposal',
    accent: 'orange',
    backgroundColor: '#7890ff',
    icon: 'trash-bags',
    img: `${pictures}ico_donation.png`,
    disabled: false,
    verTwo: true,
  },
  {
    id: 6,
    name: 'New Small',
    idValue: 'new_small',
    value: 'retail_small',
    value_type: 'delivery',
    accent: 'yellow',
    backgroundColor: '#00A5E2',
    icon: 'delivery-truck',
    img: `${pictures}ico_small_couries.png`,
    disabled: false,
    verTwo: true,
  },
  {
    id: 7,
    name: 'Used Small',
    idValue: 'used_small',
    value: 'used_small',
    value_type: 'delivery',
    accent: 'yellow',
    backgroundColor: '#FFDC00',
    icon: 'delivery-truck',
    img: `${pictures}ico_small_couries1.png`,
    disabled: false,
    verTwo: true,
  },
];
