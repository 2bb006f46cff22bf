/** No phone has a mouse whose drags would also press buttons and select text. */
export {}
