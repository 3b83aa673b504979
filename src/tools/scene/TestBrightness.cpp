/*
 * Links test buttons to the shared BrightnessSetting and writes what it reports on a label.
 * Changes arrive through a callback that RegisterChange hands over, while ShowBrightness asks for
 * the value directly. BrightnessSetting::Instance has to exist before a button is pressed.
 */
#include "tools/scene/TestBrightness.h"

#include "client/files/BrightnessSetting.h"
#include "engine/canvas/Text.h"
#include "engine/scene/Node.h"
#include "engine/strings/Convert.h"

namespace tools {

using client::BrightnessSetting;

ENGINE_DEFINE(TestBrightness, engine::Component, "TestBrightness") {
    type.Method("RegisterChange", &TestBrightness::RegisterChange)
        .Method("UnregisterChange", &TestBrightness::UnregisterChange)
        .Method("ShowBrightness", &TestBrightness::ShowBrightness)
        .Method("SetHalfBrightness", &TestBrightness::SetHalfBrightness);
}

void TestBrightness::RegisterChange() {
    BrightnessSetting::Instance->RegisterBrightnessChange(
        [self = engine::Handle<TestBrightness>(this)](float brightness) {
            if (self) self->Write(engine::ToText(brightness));
        });
}

void TestBrightness::UnregisterChange() {
    BrightnessSetting::Instance->UnregisterBrightnessChange();
    Write("RegisterChange");
}

void TestBrightness::ShowBrightness() {
    Write(engine::ToText(BrightnessSetting::Instance->GetBrightness()));
}

// Writes no text itself; use ShowBrightness to read the value back.
void TestBrightness::SetHalfBrightness() {
    BrightnessSetting::Instance->SetBrightness(0.5f);
}

void TestBrightness::Write(const std::string& text) {
    for (engine::Text* label : GetNode().GetComponentsInChildren<engine::Text>(true))
        if (label->Name() == "Text") label->text = text;
}

}  // namespace tools
