/** A web page may get the session token in its URL, and that URL may in turn be a parameter of a route. */
const ACCESS_TOKEN = /(access_token(?:=|%(?:25)*3D))[^&\s"]+/gi;
/** A mainland mobile number, or any number with a calling code. Longer runs of digits are ids and timestamps. */
const PHONE_NUMBER = /\+\d{8,15}\b|\b1[3-9]\d{9}\b/g;

/** Masks session tokens and phone numbers in a text for a log. URLs and the account SDK's messages can hold them. */
export function redact(text: string): string {
  return text.replace(ACCESS_TOKEN, '$1***').replace(PHONE_NUMBER, '***');
}
