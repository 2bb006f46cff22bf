/** For a button that is one of several. A phone's reader tells what is selected, a browser's what is pressed. */
export const chosen = (isChosen: boolean) => ({'aria-selected': isChosen, 'aria-pressed': isChosen})
