/*
 * Checks that both names of each listed job type find the same table row, compared by identity.
 */
import { jobTypeOptions } from '../environment/environment-tables';
import { goodsOfSubtype, goodsOfType } from './job-goods';

it.each(jobTypeOptions)('a job of type $idValue is one of subtype $value', ({ idValue, value, value_type }) => {
  expect(goodsOfType(idValue)).toBe(goodsOfSubtype(value));
  expect(!!goodsOfType(idValue).isWaste).toBe(value_type === 'disposal');
});
