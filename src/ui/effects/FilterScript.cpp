/*
 * Fits the hole of a darkening texture onto one widget by changing only the texture's UV rect.
 * UpdateFilter runs at the start, in each frame and after SetScaleVal, and reads the widget's size
 * and screen position anew each time. If something it needs is missing, the last rect stays.
 */
#include "ui/effects/FilterScript.h"

#include <cmath>

#include "engine/render/Camera.h"
#include "engine/scene/Node.h"
#include "ui/input/UICamera.h"
#include "ui/sprite/UITexture.h"
#include "ui/widget/UIRoot.h"
#include "ui/widget/UIView.h"

namespace ui {

ENGINE_DEFINE(FilterScript, engine::Component, "UIExtend.Guide.FilterScript") {
    type.Stored("scaleVal", &FilterScript::scaleVal)
        .Stored("m_Texutre", &FilterScript::m_Texutre)
        .Stored("texFilterW", &FilterScript::texFilterW)
        .Stored("texFilterH", &FilterScript::texFilterH)
        .Stored("texW", &FilterScript::texW)
        .Stored("texH", &FilterScript::texH)
        .Stored("m_Filter", &FilterScript::m_Filter)
        .Method("UpdateFilter", &FilterScript::UpdateFilter);
}

void FilterScript::SetScaleVal(float scale) {
    scaleVal = scale;
    UpdateFilter();
}

void FilterScript::UpdateFilter() {
    const engine::Camera* camera = UICamera::mainCamera();
    if (!m_Texutre || !m_Filter || !camera || UIRoot::list().empty()) return;
    const engine::Vector2 screen = UITools::GetScreenSize();
    const float unitsPerPixel = static_cast<float>(UIRoot::list().front()->activeHeight()) / screen.y;
    const engine::Vector3 place = camera->WorldToScreenPoint(m_Filter->GetTransform().Position());
    // How often the texture fits along a screen side. A hole of 115 in 128, a side of 1280 units,
    // a widget of 100 and scaleVal 1.2 give 115 * 1280 / (1.2 * 100 * 128), about 9.58, so the
    // hole covers 120 units.
    auto part = [&](float hole, float texture, float pixels, int target) {
        return hole * std::ceil(unitsPerPixel * pixels) / (scaleVal * static_cast<float>(target) * texture);
    };
    const float width = part(texFilterW, texW, screen.x, m_Filter->width());
    const float height = part(texFilterH, texH, screen.y, m_Filter->height());
    // A widget size or scale of 0 divides by zero, and the infinity or NaN must not reach the
    // rect.
    if (!std::isfinite(width) || !std::isfinite(height)) return;
    m_Texutre->SetAlpha(0.7f);
    // Puts the texture's middle, 0.5, at the widget: at the share place.x / screen.x of the rect,
    // u is exactly 0.5.
    m_Texutre->SetUvRect({0.5f - width * place.x / screen.x, 0.5f - height * place.y / screen.y, width, height});
}

}  // namespace ui
