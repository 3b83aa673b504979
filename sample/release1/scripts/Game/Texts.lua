-- What the game says. Change a line and start the client again: it updates itself.

return {
    title = "灯塔  The Lighthouse",
    greeting = "The lamp is dark. %s waits for oil.",
    passage = "%s passes with %s.",
    ring = "Ring the bell",
    rung = "The bell has rung.",
    darken = "",
    light = "",
}
