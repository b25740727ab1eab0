/** What customers apply for, and the operator checks by hand: a campus identity, an enterprise. */
export * from './use-application'
export * from './use-filing'
