/*
 * Converts cards for the payment pages in both directions. Saved and typed cards both go through
 * `shownCard`, so that they look alike on the screen, while two other functions build what is sent
 * for each kind.
 */
import { inject } from '@angular/core';
import type { Address, Json, User } from '@core/models';
import {
  type NewCardDetails,
  type PaymentBody,
  type PaymentCard,
  PaymentService,
} from '@core/services/money/payment.service';
import { UserService } from '@core/services/session/user.service';

/** For a field of a page: reads the user's saved cards, ready to be shown. */
export function savedCardsReader(): () => Promise<PaymentCard[]> {
  // The services are injected here and not in the returned function, which runs later, outside an
  // injection context.
  const userService = inject(UserService);
  const paymentService = inject(PaymentService);
  return async () => {
    const answer = await userService.getPaymentCards();
    // An answer that isn't a list counts as no cards, and entries without a number are left out.
    const cards = Array.isArray(answer) ? answer.filter((card) => card?.['cardNumber']) : [];
    return cards.map((card) => shownCard(card, paymentService));
  };
}

/** A typed card, masked like a saved one. */
export function shownNewCard(details: NewCardDetails, paymentService: PaymentService): PaymentCard {
  const { pay_cc_number: number, pay_cc_exp_month: month, pay_cc_exp_year: year } = details;
  // Keeps the first six characters and those from the thirteenth on: 16 digits end in four visible
  // ones, 15 in three.
  const cardNumber = `${number.slice(0, 6)}******${number.slice(12)}`;
  // '04' and '2031' are joined as text to '0431', the four-character form that `shownCard`
  // expects. The id is left out and becomes null.
  return shownCard({ cardNumber, expiryDate: month + year.slice(-2) }, paymentService);
}

export function savedCardBody(card: PaymentCard): PaymentBody {
  return { pay_payment_token_id: card.id };
}

/**
 * Month and year are sent as numbers, so '04' becomes 4.
 */
export function newCardBody(details: NewCardDetails): PaymentBody {
  return {
    pay_cc_exp_month: Number(details.pay_cc_exp_month),
    pay_cc_exp_year: Number(details.pay_cc_exp_year),
    pay_cc_name_on_card: details.pay_cc_name_on_card,
    pay_cc_number: details.pay_cc_number,
    pay_cvv: details.pay_cvv,
    pay_remember_card: details.save_the_card,
  };
}

export function billingAddressesOf(user: User | null | undefined): Address[] {
  return user?.addresses.filter((address) => address.billingAddress) ?? [];
}

function shownCard({ id, cardNumber, expiryDate, isExpired }: Json, paymentService: PaymentService): PaymentCard {
  // '1229' is shown as '12/29'; anything that isn't four characters long gives null.
  const expiry = String(expiryDate ?? '');
  return {
    id: id ?? null,
    cardNumber,
    expiryDate: expiry.length === 4 ? `${expiry.slice(0, 2)}/${expiry.slice(2)}` : null,
    isExpired: !!isExpired,
    pay_cc_numberIcon: paymentService.getTypePaymentCard(cardNumber)?.icon ?? null,
  };
}
