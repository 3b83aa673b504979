#pragma once

#include "ui/layout/UIGrid.h"

/// What all lists share that lay out their children.
namespace ui::ListLayout {

/// False where the list's own order is asked for. eNone leaves all as they are.
bool Sort(UIGrid::Children& children, ChildSorting sorting, const TransformComparison& custom);
/// At once, or by a spring.
void Place(engine::Transform& child, engine::Vector3 place, bool isSmooth);
/// Moves the list into its panel's rectangle, at once, and brings the scroll bars up to date.
void Constrain(UIPanel* panel, engine::Transform& list);
/// After a layout: a list that got shorter stays in sight where it scrolls. `last` is its memory of how long it was.
void StayInSight(UIPanel* panel, float& last, float length);

}  // namespace ui::ListLayout
