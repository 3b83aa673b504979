#pragma once

namespace script {
class Binder;
}

/// What scripts may do with windows, and with all that a person sees and uses in them. RegisterBindings calls all of
/// these.
namespace bindings {

// ---- Windows: to load and open them, to find their parts, and to move these about ----

void BindResFacade(script::Binder& binder);
void BindShowFacade(script::Binder& binder);
void BindUIUtil(script::Binder& binder);
void BindPrefabBinder(script::Binder& binder);
void BindComponents(script::Binder& binder);
void BindGameObjects(script::Binder& binder);
void BindTransforms(script::Binder& binder);
void BindJoystick(script::Binder& binder);

// ---- Pictures, texts and buttons, and the events of nodes ----

void BindAtlases(script::Binder& binder);
void BindButtons(script::Binder& binder);
void BindEventListener(script::Binder& binder);
void BindLabel(script::Binder& binder);
void BindPanel(script::Binder& binder);
void BindRects(script::Binder& binder);
void BindSprites(script::Binder& binder);
void BindTexture(script::Binder& binder);
void BindWidget(script::Binder& binder);

// ---- Lists, bars, fields and the like, animations, and pictures of the screen ----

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
