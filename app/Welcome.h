#pragma once

/// A small scene of the engine layer's own: a lit, turning, textured cube, a picture and a line of text.
void ShowWelcome();
