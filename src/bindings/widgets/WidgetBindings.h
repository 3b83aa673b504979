#pragma once

namespace script {
class Binder;
}

/// What scripts may do with the pictures, texts and buttons of a window, and with the events of its nodes.
/// RegisterBindings calls all of these.
namespace bindings {

void BindAtlases(script::Binder& binder);
void BindButtons(script::Binder& binder);
void BindEventListener(script::Binder& binder);
void BindLabel(script::Binder& binder);
void BindPanel(script::Binder& binder);
void BindRects(script::Binder& binder);
void BindSprites(script::Binder& binder);
void BindTexture(script::Binder& binder);
void BindWidget(script::Binder& binder);

}  // namespace bindings
