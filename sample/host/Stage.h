#pragma once

namespace script {
class Binder;
}

namespace sample {

/// Gives the game's scripts the table "Stage", by which they show things until the client has its own user
/// interface and objects for them:
///
///     Stage.Open()                                   takes the place of the client's first screen
///     Stage.Text("title", x, y, text, size)          from its upper left corner, 1440 units on the whole screen
///     Stage.Font("title", resource)                  for a text that is shown
///     Stage.Button("bell", x, y, text, callback)     the number of a callback
///     Stage.Picture(resource)                        behind everything
///     Stage.Model(resource)                          turns slowly, left of the middle
///     Stage.Sound(resource)
///
/// What has a name can be shown again with something else. Resources come by their ids.
void BindStage(script::Binder& binder);

}  // namespace sample
