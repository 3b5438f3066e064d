/** The links to agreements and guides. */
export const LINK_BLUE = 0xff0070a3;
