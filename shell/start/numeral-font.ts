// The phone's build links the numeral font: see the font plugin in app.json.
export {}
