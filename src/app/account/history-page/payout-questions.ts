import type { Question, TextQuestion } from '@shared/confirm/confirm';
import { isEmail } from '@shared/is-email';

const okOrCancel: Question = {
  type: 'ok&cancel',
  replyFromNewLine: true,
  btnOkColor: 'grean',
  btnCancelColor: 'read',
  cancelLabelBtn: 'Cancel',
};

export const withdrawQuestion = (feeSentence: string): Question => ({
  ...okOrCancel,
  title: 'Confirm withdraw',
  okLabelBtn: 'yes withdraw',
  messages: [
    { style: 'default', message: 'You are requesting payment out of the standard weekly payouts.' },
    { style: 'empty-line', message: '.' },
    { style: 'bold', message: feeSentence },
    { style: 'default', message: 'Do you agree?' },
  ],
});

export const emailQuestion = (email: string): TextQuestion => ({
  ...okOrCancel,
  title: 'Important',
  okLabelBtn: 'Confirm',
  messages: [
    { style: 'default', message: 'Please verify the email address associated with your Vendaro® account.' },
    { style: 'default', message: 'Email is mandatory for getting payment information.' },
  ],
  isTextField: true,
  textFieldLabel: 'Your current email is:',
  textFieldValue: email,
  accepts: (text) => isEmail(text.trim()),
});

export const withdrawNotice: Question = {
  title: 'withdraw',
  cancelLabelBtn: 'ok',
  messages: [{ style: 'default', message: 'Your request has been processed' }],
};
