#pragma once

namespace resource {

/// Says which classes stand for textures, templates and the user interface's trees.
void RegisterTemplateTypes();

}  // namespace resource
