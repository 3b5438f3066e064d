/** The pop-up for a pushed notice, which the home page shows. */
export { showPopAboutDialogNotification } from './notification/invitations/pop_notification';
