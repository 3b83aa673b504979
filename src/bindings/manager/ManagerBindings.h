#pragma once

namespace script {
class Binder;
}

/// The managers through which scripts drive the world: a file for each group. RegisterBindings calls all of these.
namespace bindings {

void BindCutScenes(script::Binder& binder);
void BindDisplay(script::Binder& binder);
void BindElements(script::Binder& binder);
void BindInput(script::Binder& binder);
void BindMedia(script::Binder& binder);
void BindOriginScene(script::Binder& binder);
void BindWorld(script::Binder& binder);

}  // namespace bindings
