#pragma once

namespace cutscene {

/// Makes the classes of this folder known by name, and the files of cut-scenes a kind of resource.
void RegisterCutSceneTypes();

}  // namespace cutscene
