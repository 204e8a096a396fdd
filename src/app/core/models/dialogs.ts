import type { Address } from './address';

/** One line of a message dialog. "empty-line" leaves a blank row where each line stands on its own. */
export interface MessageLine {
  style: 'default' | 'bold' | 'red' | 'empty-line';
  message: string;
  marginTop?: number;
}

/** A photo on its way: shown from `base64`, sent as `url`, the path that the upload answered. */
export interface ImageRecord {
  url: string | null;
  base64: string | null;
}

interface MessageModalLabels {
  title?: string;
  typeColor?: 'default' | 'okWar';
  okLabelBtn?: string;
  cancelLabelBtn?: string;
  messages?: readonly MessageLine[];
}

export interface MessageModalV2Context extends MessageModalLabels {
  type?: 'default' | 'upload-img';
  imgObj?: ImageRecord;
}

/** Nothing when the user dismissed the dialog. */
export type MessageModalV2Result = 'OK' | 'CANCEL' | { btn: 'OK'; imgObj: ImageRecord } | undefined;

export interface MessageModalNativeContext extends MessageModalLabels {
  type?: 'default' | 'ok&cancel';
  btnOkColor?: string;
  btnCancelColor?: string;
  hideCloseBtn?: boolean;
  replyFromNewLine?: boolean;
  isAccerpNewTermsDriver?: boolean;
  isBacgroundBlack?: boolean;
}

/** A dialog with one button answers "CANCEL", whatever its label says. */
export type MessageModalNativeResult = 'OK' | 'CANCEL' | 'AcceptedTerms' | 'goTerms' | 'CLOSE-BTN' | 'SYSTEM';

export interface SelectPickContext {
  selectPickBottomType?: 'date' | 'start-time' | 'end-time' | 'date-original';
  /** The word at the left, if not "CANCEL". */
  cancelLabel?: string;
  items?: readonly string[];
  selectedIndex?: number;
  startTimeHour?: number;
  startTimeMinute?: number;
  endTimeHour?: number;
  endTimeMinute?: number;
  minDate?: Date | null;
  maxDate?: Date | null;
  defaultDate?: Date | null;
}

export interface SelectPickDone {
  status: 'OK';
  selectDatePickIndex: number;
  /** Its local hour and minute count. */
  selectTimePick?: Date;
  /** The month counts from 1. */
  dateOriginal: { dey: number; month: number; year: number };
}

export type SelectPickResult = SelectPickDone | { status: 'CANCEL' } | undefined;

export interface SelectedModalOption {
  value: unknown;
  text: string;
}

/** What `envOpenSelectedModal` asks for. */
export interface SelectedModalOptions {
  type: 'ListPicker' | 'TimePicker';
  listPicker?: { options: readonly SelectedModalOption[]; selectedIndex?: number; selectedValue?: unknown };
  timePicker?: { hour: number; minute: number };
}

/** What `envCloseSelectedModal` answers; nothing after "CANCEL". */
export type SelectedModalAnswer = { selectedPicker?: SelectedModalOption } | { selectTime?: Date } | undefined;

/** The role chooser: 0 consumer, 1 driver, null closed. */
export type SignUpRole = 0 | 1 | null;

export interface BillingAddressContext {
  options: readonly Address[];
}

export type BillingAddressResult =
  { cmd: 'select_address'; data: Address } | { cmd: 'edit_address'; data: null } | undefined;
