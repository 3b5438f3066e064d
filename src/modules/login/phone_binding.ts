/** Opens the pages that bind or change a phone number. */
export { BindingPhoneType } from './binding/binding_phone_type';
export { openBindingPhone, openRebindingPhone } from './binding/open_binding';
