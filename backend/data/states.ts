export { stateRecords as states } from '../../src/app/core/models/state-records.ts';
