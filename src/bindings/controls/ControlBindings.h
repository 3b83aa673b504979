#pragma once

namespace script {
class Binder;
}

/// What scripts may do with lists, bars, fields and all else in a window that a person uses, with its animations, and
/// with pictures of the screen. RegisterBindings calls all of these.
namespace bindings {

void BindAnimations(script::Binder& binder);
void BindBars(script::Binder& binder);
void BindInputCamera(script::Binder& binder);
void BindCapture(script::Binder& binder);
void BindChoices(script::Binder& binder);
void BindDragItem(script::Binder& binder);
void BindEffects(script::Binder& binder);
void BindGrids(script::Binder& binder);
void BindFields(script::Binder& binder);
void BindLists(script::Binder& binder);
void BindScrollViews(script::Binder& binder);
void BindTrees(script::Binder& binder);
void BindTweens(script::Binder& binder);

}  // namespace bindings
