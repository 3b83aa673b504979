#pragma once

namespace ui {

/// Makes the classes of this folder known by name. The start calls it once.
void RegisterInputTypes();
/// Answers the questions to UICameras from now on. The first camera does it too.
void ProvideCameras();

}  // namespace ui
