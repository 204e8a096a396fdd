/*
 * Maps each path to the component that shows it, either directly through `component` or through a
 * `load` function that resolves to the class. LoginPageComponent serves three paths, and `data`
 * tells them apart: none for the empty path, 'driver' for driver-login and 'consumer' for login.
 * CoreStart stands only before the empty path. Callers such as AppDialogs navigate by plain
 * strings, so a path renamed here has to be renamed there too, without help from the compiler. In
 * the two pylo directions rows `type` is 1 or 0, so 0 is a real value and not an absent one. The
 * gallery row is added unless VENDARO_ENV is 'prod'.
 */
import { Type } from '@angular/core';
import { LoginPageComponent } from '../../access/login-page/login-page.component';
import { PageRoute } from '@platform/page-stack';
import { CoreStart } from './core-start';

/** Screens that are still to come; the class beside a row will take its place. */
const notBuilt = (): Promise<Type<unknown>> =>
  import('@shared/not-built-page/not-built-page.component').then((file) => file.NotBuiltPageComponent);

/** All widgets in all their looks, for whoever builds a screen. */
const gallery = (): Promise<Type<unknown>> =>
  import('@shared/gallery/gallery-page.component').then((file) => file.GalleryPageComponent);

/**
 * Shared by two rows, so both sides open the same class. The row driver-forgot-password adds
 * `typeApp: 'driver'`, while consumer_forgot_password passes no data at all, so the page has to
 * take a missing `typeApp` as the consumer case. The key is `typeApp` here and not `type` as in
 * the login rows; mixing them up would leave the driver side looking like the consumer side. The
 * import starts when the function is called, not when the table is built.
 */
const forgotPassword = (): Promise<Type<unknown>> =>
  import('../../access/forgot-password-page/forgot-password-page.component').then(
    (file) => file.ForgotPasswordPageComponent,
  );

/**
 * Every page of the app by its path. Only the first screen is linked into the start script; the others load
 * when they are first opened.
 */
export const appRoutes: readonly PageRoute[] = [
  { path: '', component: LoginPageComponent, canActivate: CoreStart },
  {
    path: 'start-menu',
    // AppDialogs falls back to this path by its exact name. When `turnGetForm` throws after the
    // screening notice, `path` changes from driver-welcome-to-vendaro-page-old-drv to start-menu,
    // and the user is sent here if a session token is still present. Renaming the path would break
    // that way out without a compile error. The row has no `canActivate`, so CoreStart is not run
    // by the table for it.
    load: () =>
      import('../../access/start-menu-page/start-menu-page.component').then((file) => file.StartMenuPageComponent),
  },
  {
    path: 'phone-confirmation-send',
    load: () =>
      import('../../access/phone-confirmation-send-page/phone-confirmation-send-page.component').then(
        (file) => file.PhoneConfirmationSendPageComponent,
      ),
  },
  {
    path: 'phone-confirmation-code-send',
    // Path, folder and class differ from the row before by the word "code" alone. A swap of the
    // two would still compile, because `load` also accepts a promise of `Type<unknown>`, as
    // `notBuilt` shows, and any component class fits that. When copying a row, check all three
    // places: the path, the import and the class taken from the module.
    load: () =>
      import('../../access/phone-confirmation-code-send-page/phone-confirmation-code-send-page.component').then(
        (file) => file.PhoneConfirmationCodeSendPageComponent,
      ),
  },
  { path: 'driver-login', component: LoginPageComponent, data: { type: 'driver' } },
  { path: 'driver-forgot-password', load: forgotPassword, data: { typeApp: 'driver' } },
  { path: 'driver_status', load: notBuilt }, // DriverStatusPageComponent
  { path: 'driver-register-welcome', load: notBuilt }, // DriverRegisterWelcomePageComponent
  { path: 'driver-register-terms', load: notBuilt }, // DriverRegisterTermsPageComponent
  { path: 'driver-register-faq', load: notBuilt }, // DriverRegisterFaqPageComponent
  { path: 'driver-register-necessarily-info', load: notBuilt }, // DriverRegisterNecessarilyInfoPageComponent
  { path: 'driver-register-screening-process-page', load: notBuilt }, // DriverRegisterScreeningProcessPageComponent
  { path: 'driverregister', load: notBuilt }, // DriverRegisterPageComponent
  { path: 'terms-v2', load: notBuilt }, // TermsV2PageComponent
  { path: 'terms-v2-old-drv', load: notBuilt, data: { type: 'old_drv' } }, // TermsV2PageComponent
  { path: 'terms-welcome-v2', load: notBuilt }, // TermsWelcomeV2PageComponent
  { path: 'terms-welcome-v2-old-drv', load: notBuilt, data: { type: 'old_drv' } }, // TermsWelcomeV2PageComponent
  { path: 'driver-screening-policy-page', load: notBuilt }, // DriverScreeningPolicyPageComponent
  { path: 'validate-turn-page', load: notBuilt }, // ValidateTurnPageComponent
  { path: 'terms-a-summary-of-your-rights', load: notBuilt }, // TermsDetailV2ASummaryOfYourRightsPageComponent
  { path: 'terms-a-summary-of-your-state-rights', load: notBuilt }, // TermsDetailV2ASummaryOfYourStateRightsPageComponent
  { path: 'terms-authorization-of-ackground-investigation', load: notBuilt }, // TermsDetailV2AuthorizationOfAckgroundInvestigationPageComponent
  { path: 'terms-disclosure', load: notBuilt }, // TermsDetailV2DisclosurePageComponent
  { path: 'terms-dinamik/:key', load: notBuilt }, // TermsDinamikPageComponent
  { path: 'accept-job', load: notBuilt }, // AcceptJobPageComponent
  { path: 'driver_find_jobs', load: notBuilt }, // DriverFindJobsPageComponent
  { path: 'moderate-information', load: notBuilt }, // ModerateInformationPageComponent
  { path: 'driver_history_jobs/:appType', load: notBuilt }, // HistoryPageComponent
  { path: 'job_detail_page', load: notBuilt }, // JobDetailPageComponent
  { path: 'history_detail/:appType/:uuidJob', load: notBuilt }, // HistoryDetailPageComponent
  { path: 'driver_account_page', load: notBuilt }, // DriverAccountPageComponent
  { path: 'driver_schedule_page', load: notBuilt }, // DriverSchedulePageComponent
  { path: 'driver_schedule_way_points_page/:key', load: notBuilt }, // DriverScheduleWayPointsPageComponent
  { path: 'driver_pylo_schedule_page', load: notBuilt }, // DriverPyloSchedulePageComponent
  { path: 'driver_pylo_wait_poin_detail_page/:loadKey/:wpKey', load: notBuilt }, // PyloWaitPointDetailPageComponent
  { path: 'driver_skipped-wp-status/:loadKey/:wpKey', load: notBuilt }, // DriverSkippedWpStatusComponent
  { path: 'driver_scheduled-wp-status/:loadKey/:wpKey', load: notBuilt }, // DriverScheduledWpStatusComponent
  { path: 'driver-scheduled-customer-wp-status/:loadKey/:wpKey', load: notBuilt }, // DriverScheduledCustomerWpStatusComponent
  { path: 'driver-pylo-skipped-scheduled-customer-modal/:loadKey/:wpKey', load: notBuilt }, // PyloSkippedScheduledCustomerModalComponent
  { path: 'driver-pylo-sigh-comfirm-scheduled-customer-modal/:loadKey/:wpKey', load: notBuilt }, // PyloSighComfirmScheduledCustomerModalComponent
  { path: 'pylo-success-wp-step1-page/:loadKey/:wpKey', load: notBuilt }, // PyloSuccessWpStep1PageComponent
  { path: 'pylo-directions-page/:loadKey/:wpKey', load: notBuilt, data: { type: 1 } }, // DriverPyloDirectionsComponent
  { path: 'pylo-directions-stock-page/:loadKey/:wpKey', load: notBuilt, data: { type: 0 } }, // DriverPyloDirectionsComponent
  { path: 'pylo-check-bag-page/:loadKey/:wpKey', load: notBuilt }, // PyloCheckBagPageComponent
  { path: 'pylo-check-willcall-page/:loadKey/:wpKey', load: notBuilt }, // PyloCheckBagPageComponent
  { path: 'pylo-stop-route-custom-page/:loadKey', load: notBuilt }, // DriverStopRouteCustomComponent
  { path: 'pylo-summary-route-page/:loadKey', load: notBuilt }, // DriverSummaryRouteComponent
  { path: 'driver_completed-wp-status/:loadKey/:wpKey', load: notBuilt }, // DriverCompletedWpStatusComponent
  { path: 'driver_schedule_page-tab', load: notBuilt, data: { type: 'tab' } }, // DriverSchedulePageComponent
  { path: 'driver_background_check_page_load', load: notBuilt, data: { type: 'load' } }, // DriverBackgroundCheckPageComponent
  { path: 'driver_background_check_page-sign_ip', load: notBuilt, data: { type: 'sign_ip' } }, // DriverBackgroundCheckPageComponent
  { path: 'driver_background_check_page', load: notBuilt }, // DriverBackgroundCheckPageComponent
  { path: 'driver_vehicle_editor_page_load', load: notBuilt, data: { type: 'load' } }, // DriverVehicleEditorPageComponent
  { path: 'driver_vehicle_editor_page_sign_ip', load: notBuilt, data: { type: 'sign_ip' } }, // DriverVehicleEditorPageComponent
  { path: 'driver_vehicle_editor_page', load: notBuilt }, // DriverVehicleEditorPageComponent
  { path: 'driver_vehicle_editor_page_account_info', load: notBuilt, data: { type: 'driver-account-info' } }, // DriverVehicleEditorPageComponent
  { path: 'driver-v-e-vehicle-info', load: notBuilt }, // DriverVEVehicleInfoComponent
  {
    path: 'barcode-scanner-cmd',
    // A dynamic import resolves to the whole module, not to a class, so `then` picks the named
    // export. Returning the module itself would hand the page stack an object it can't create a
    // component from. The row stands among the driver's vehicle rows but carries no `data`, so
    // unlike its sign_ip neighbours it says nothing about the flow that opened it.
    load: () =>
      import('@shared/h-barcode-scanner/h-barcode-scanner.component').then((file) => file.HBarcodeScannerComponent),
  },
  { path: 'driver-v-e-vehicle-info-sign_ip', load: notBuilt, data: { type: 'sign_ip' } }, // DriverVEVehicleInfoComponent
  { path: 'driver-other-settings', load: notBuilt }, // OtherSettingsPageComponent
  { path: 'driver-other-settings-sign_ip', load: notBuilt, data: { type: 'sign_ip' } }, // OtherSettingsPageComponent
  { path: 'driver-welcome-to-vendaro-page', load: notBuilt }, // WelcomeToVendaroPageComponent
  { path: 'driver-welcome-to-vendaro-page-old-drv', load: notBuilt, data: { type: 'old_drv' } }, // WelcomeToVendaroPageComponent
  { path: 'driver-v-e-trailers', load: notBuilt }, // DriverVETrailerComponent
  { path: 'driver-v-e-trailers-sign_ip', load: notBuilt, data: { type: 'sign_ip' } }, // DriverVETrailerComponent
  { path: 'driver-v-e-register-info', load: notBuilt }, // DriverVERegisterInfoComponent
  { path: 'driver-v-e-register-info-sign_ip', load: notBuilt, data: { type: 'sign_ip' } }, // DriverVERegisterInfoComponent
  { path: 'driver-accept-sign', load: notBuilt }, // DriverAcceptSignPageComponent
  { path: 'driver-accept-sign-old-drv', load: notBuilt, data: { type: 'old_drv' } }, // DriverAcceptSignPageComponent
  { path: 'driver-v-e-insurance', load: notBuilt }, // DriverVEInsuranceComponent
  { path: 'driver-v-e-insurance-sign_ip', load: notBuilt, data: { type: 'sign_ip' } }, // DriverVEInsuranceComponent
  { path: 'driver_driver_job_timeline_page_demo', load: notBuilt }, // DriverJobTimelinePageComponent
  { path: 'driver_driver_job_timeline_page/:uuid', load: notBuilt }, // DriverJobTimelinePageComponent
  { path: 'driver_working_hours', load: notBuilt }, // WorkingHoursComponent
  { path: 'driver_working_dey', load: notBuilt }, // WorkingDeyComponent
  { path: 'job_with_pin', load: notBuilt }, // DriverJobTimelineWithPinComponent
  { path: 'job_with_sign', load: notBuilt }, // DriverJobTimelineWithSignComponent
  { path: 'credit_card', load: notBuilt }, // CreditCardPageComponent
  { path: 'mandatory_compliance', load: notBuilt }, // DriverMandatoryComplianceComponent
  {
    path: 'camera',
    // Nothing is caught here: if the module can't be fetched, the rejection goes to whoever called
    // `load`. That differs from the preload of the warnings in AppDialogs, which swallows a failed
    // import because it is only a head start. Swallowing it here would resolve to undefined, and
    // the caller would take that for a class.
    load: () => import('@shared/h-camera/h-camera.component').then((file) => file.HCameraComponent),
  },
  {
    path: 'news',
    // This path takes no parameter, and the details are no child of it: news-details is a first
    // segment of its own, not news followed by an id. Each of the two rows imports its own module,
    // so opening this one does not call the import of the other.
    load: () => import('../../access/news-page/news-page.component').then((file) => file.NewsPageComponent),
  },
  {
    path: 'news-details/:id',
    // The segment after the slash is a parameter named `id`: news-details/42 opens this page with
    // 42 as its `id`. The name after the colon is part of the contract with the page, so renaming
    // it here alone would leave the page asking for a parameter that no longer exists. A path
    // without that segment is not described by this row.
    load: () =>
      import('../../access/news-details-page/news-details-page.component').then(
        (file) => file.NewsDetailsPageComponent,
      ),
  },
  { path: 'terms', load: notBuilt }, // TermsPageComponent
  { path: 'terms-driver', load: notBuilt }, // TermsDriverPageComponent
  { path: 'terms-driver-modal', load: notBuilt, data: { type: 'modal' } }, // TermsDriverPageComponent
  { path: 'privacy-policy', load: notBuilt }, // PrivacyPolicyPageComponent
  {
    path: 'special',
    // The row gives the page neither a parameter nor `data`, so whatever it has to know must reach
    // it by another way, such as a service. Its path is also the beginning of no other row: the
    // confirmation page has a full path of its own, consumer-special-login-confirmation, and is
    // loaded on its own.
    load: () => import('../../access/special-page/special-page.component').then((file) => file.SpecialPageComponent),
  },
  {
    path: 'retailer',
    // Singular here, plural in consumer-retailers-confirmation further down, and the folders and
    // classes follow the same difference. Since a path is a plain string, a call with the wrong
    // form compiles and fails only when it is used.
    load: () => import('../../access/retailer-page/retailer-page.component').then((file) => file.RetailerPageComponent),
  },
  { path: 'accept-states', load: notBuilt }, // JobAcceptStatesPageComponent
  { path: 'message-list', load: notBuilt }, // MessageListPageComponent
  {
    path: 'new-app-version',
    // Folder and class go without the "page" that the other access screens carry, so the import
    // can't be derived from their pattern. Announcing a new version does not lead here through
    // AppDialogs: it answers `envPublishNewVersionApp` by closing the open notice, and navigation
    // to this path has to come from elsewhere.
    load: () =>
      import('../../access/new-app-version/new-app-version.component').then((file) => file.NewAppVersionComponent),
  },
  { path: 'pay-billing-address-page/:id', load: notBuilt, data: { type: 'address' } }, // HBillingAddressPageComponent
  { path: 'pay-card-page/:id', load: notBuilt, data: { type: 'card' } }, // HBillingAddressPageComponent
  { path: 'login', component: LoginPageComponent, data: { type: 'consumer' } },
  { path: 'create_job', load: notBuilt }, // ConsumerCreateJobFirstSlideComponent
  { path: 'edit_job/:uuidJob', load: notBuilt, data: { type: 'edit_job' } }, // ConsumerCreateJobDiscountsComponent
  { path: 'adr_to_consumer_create_job', load: notBuilt, data: { type: 'to' } }, // AdrToConsumerCreateJobPageComponent
  { path: 'adr_from_consumer_create_job', load: notBuilt, data: { type: 'from' } }, // AdrConsumerCreateJobPageComponent
  { path: 'items_list_consumer_create_job', load: notBuilt }, // ItemsListConsumerCreateJobPageComponent
  { path: 'item_detail_job_consumer_new', load: notBuilt, data: { type: 'new' } }, // ItemDetailJobPageComponent
  { path: 'item_detail_job_consumer_used', load: notBuilt, data: { type: 'used' } }, // ItemDetailJobPageComponent
  { path: 'item_detail_job_consumer_debris', load: notBuilt, data: { type: 'debris' } }, // ItemDetailJobPageComponent
  { path: 'item_detail_job_consumer_debris_other', load: notBuilt, data: { type: 'debris_other' } }, // ItemDetailJobPageComponent
  { path: 'item_detail_job_consumer_donation', load: notBuilt, data: { type: 'donation' } }, // ItemDetailJobPageComponent
  { path: 'debris_items_consumer_create_job', load: notBuilt }, // ConsumerCreateJobDebrisItemseComponent
  { path: 'donation_items_consumer_create_job', load: notBuilt }, // ConsumerCreateJobDonationItemsComponent
  { path: 'new_items_consumer_create_job', load: notBuilt }, // ItemsListConsumerNewComponent
  { path: 'discounts_consumer_create_job', load: notBuilt }, // ConsumerCreateJobDiscountsComponent
  { path: 'driver_driver_arrived_at_startpoint_tl', load: notBuilt }, // DriverArrivedAtStartpointPageComponent
  { path: 'summary_consumer_create_job', load: notBuilt }, // SummaryConsumerCreateJobPageComponent
  { path: 'consumer_edit_profile', load: notBuilt }, // EditProfilePageComponent
  { path: 'consumer_edit_profile_load', load: notBuilt, data: { type: 'load' } }, // EditProfilePageComponent
  { path: 'consumer_edit_address', load: notBuilt }, // EditAddressPageComponent
  { path: 'consumer_edit_address_load', load: notBuilt, data: { type: 'load' } }, // EditAddressPageComponent
  { path: 'consumer_editor_address/:id', load: notBuilt }, // EditorAddressPageComponent
  { path: 'consumer_editor_address', load: notBuilt }, // EditorAddressPageComponent
  { path: 'driver_editor_address_shipping', load: notBuilt, data: { type: 'shipping' } }, // EditorAddressPageComponent
  { path: 'driver_editor_address_register', load: notBuilt, data: { type: 'register' } }, // EditorAddressPageComponent
  {
    path: 'consumer_sigh_up',
    // The spelling "sigh" runs through the path, the folder and the class. A change to the folder
    // or the class alone is caught by the compiler at this import, but a change to the path is
    // not, because callers hold it as a string. Whoever alters it has to search for
    // consumer_sigh_up across the app.
    load: () => import('../../access/sigh-up-page/sigh-up-page.component').then((file) => file.SighUpPageComponent),
  },
  { path: 'consumer_forgot_password', load: forgotPassword },
  {
    path: 'consumer_change_your_password',
    // Written inline because a single row uses it, whereas the forgotten-password loader has a
    // name since two rows share it. The path is joined with underscores while the confirmation
    // rows below use hyphens; the two forms are different strings, so
    // consumer-change-your-password would not name this row.
    load: () =>
      import('../../access/change-your-password-page/change-your-password-page.component').then(
        (file) => file.ChangeYourPasswordPageComponent,
      ),
  },
  { path: 'consumer_notification_settings', load: notBuilt }, // NotificationSettingsPageComponent
  {
    path: 'consumer-special-login-confirmation',
    // The page can't be shown before this promise resolves, so its first opening includes fetching
    // the module. Later calls run the import again, but a module that has loaded is evaluated
    // once, and the same class comes back. State kept at the top level of the module therefore
    // outlives a single visit to the page.
    load: () =>
      import('../../access/special-login-confirmation-page/special-login-confirmation-page.component').then(
        (file) => file.SpecialLoginConfirmationPageComponent,
      ),
  },
  {
    path: 'consumer-retailers-confirmation',
    // A loader is a function and not a promise for a reason: writing `load: import(...)` would
    // start the fetch while the table is being built, and the start would pay for screens that
    // nobody has opened. The arrow holds it back until the row is used. A row that gets its own
    // class needs the same form in place of `notBuilt`, with its path and `data` kept as they are.
    load: () =>
      import('../../access/retailers-confirmation-page/retailers-confirmation-page.component').then(
        (file) => file.RetailersConfirmationPageComponent,
      ),
  },
  { path: 'job_payment_review_consumer_page', load: notBuilt }, // JobPaymentReviewConsumerPageComponent
  { path: 'job_payment_review_consumer_page/:uuidJob', load: notBuilt }, // JobPaymentReviewConsumerPageComponent
  { path: 'job_payment_consumer_page/:uuidJob', load: notBuilt }, // JobPaymentConsumerPageComponent
  { path: 'job_timeline_consumer_page/:uuidJob', load: notBuilt }, // JobTimelineConsumerPageComponent
  { path: 'job_timeline_consumer_page_reload/:uuidJob/:nameEvent', load: notBuilt }, // JobTimelineConsumerPageComponent
  { path: 'driver-profile-viewer-page/:uuidDriver', load: notBuilt }, // DriverProfileViewerPageComponent
  { path: 'items-confirmation-from-driver', load: notBuilt }, // ItemsConfirmationFromDriverPageComponent
  { path: 'consumer-addons-paid', load: notBuilt }, // AddonsPaidPageComponent
  { path: 'h-chat', load: notBuilt }, // HChatComponent
  { path: 'pylo-chat', load: notBuilt }, // PyloChatComponent
  { path: 'tab_home', load: notBuilt }, // HomeConsumerPageComponent
  { path: 'tab_to_home', load: notBuilt, data: { routTab: true } }, // HomeConsumerPageComponent
  { path: 'job_timeline_consumer_page_v2_job_posted', load: notBuilt }, // JobTimelineConsumerJobPostedComponent
  { path: 'job_timeline_consumer_page_v2_job_completed', load: notBuilt }, // JobTimelineConsumerJobCompletedComponent
  { path: 'job_timeline_consumer_page_v2_driver_assigned', load: notBuilt }, // JobTimelineConsumerDriverAssignedComponent
  { path: 'job_timeline_consumer_page_v2_driver_started-job', load: notBuilt }, // JobTimelineConsumerDriverStartedJobComponent
  { path: 'tab_to_history/:appType', load: notBuilt, data: { routTab: true } }, // HistoryPageComponent
  { path: 'tab_to_account', load: notBuilt, data: { routTab: true } }, // AccountConsumerPageComponent
  ...(VENDARO_ENV === 'prod' ? [] : [{ path: 'gallery', load: gallery }]),
];
