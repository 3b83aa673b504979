#pragma once

#include <string_view>

#include "engine/maths/Vector.h"
#include "engine/objects/Delegate.h"

/// Panels of developers and testers: described anew in each frame, and shown over everything else.
///
///     Panels::Add({this, &StageTest::ShowButtons});
///
///     void StageTest::ShowButtons() {
///         if (Panels::Button("NPC", {0, 50, 100, 30})) MakeNpc();
///     }
///
/// Within such a call all of <imgui/imgui.h> may be used, for whatever needs more than the functions here. Nothing
/// is loaded before the first panel.
namespace engine::Panels {

/// Called once a frame, after all cameras. The id ends it.
int Add(Delegate<void()> panel);
void Remove(int id);

/// True in the frame in which it was pressed and let go. Places count pixels from the screen's upper left corner.
bool Button(std::string_view caption, Rect place);
void Label(std::string_view text, Vector2 place, Color color = kWhite);

/// A finger or the mouse means a panel with this place, which Input gives, and nothing that lies behind it.
bool HavePointer(Vector2 place);

}  // namespace engine::Panels
