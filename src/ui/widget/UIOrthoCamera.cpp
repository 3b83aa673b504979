/*
 * Each frame sets the orthographic size of its node's camera to half the pixel rows it covers: 720
 * rows at full height give 360.
 */
#include "ui/widget/UIOrthoCamera.h"

#include "engine/host/Screen.h"
#include "engine/render/Camera.h"
#include "engine/scene/Node.h"

namespace ui {

ENGINE_DEFINE(UIOrthoCamera, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.UI.UIOrthoCamera") {}

void UIOrthoCamera::Update() {
    if (auto* camera = GetNode().GetComponent<engine::Camera>())
        camera->orthographicSize = static_cast<float>(engine::Screen::Height()) * camera->rect.height / 2;
}

}  // namespace ui
