-- What the game says. Change a line and start the client again: it updates itself.

return {
    title = "灯塔  The Lighthouse",
    greeting = "The lamp is lit again. %s keeps it tonight.",
    passage = "%s passes with %s for %s, at %.1f knots.",
    ring = "Ring the bell",
    rung = "The bell has rung %d times.",
    darken = "Put the lamp out",
    light = "Light the lamp",
}
