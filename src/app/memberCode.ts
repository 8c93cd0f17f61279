let want = () => {}

/** Settles once somebody signs in, or has been signed in. Until then a guest has no use for the code of members' pages. */
export const memberCodeWanted = new Promise<void>((resolve) => {
  want = resolve
})

export const wantMemberCode = (): void => want()
