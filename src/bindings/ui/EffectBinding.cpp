/*
 * Gives scripts access to the visual components of UI parts: material properties, the scale of a
 * filter, the motion of a model and the alpha of a render item. Most entries hand a member pointer
 * to the Component template, which turns it into a function taking find-id and index first. The
 * named material properties go through MaterialBridge instead, whose methods find the material
 * themselves. BindEffects runs the four binders, and each of them registers one script class.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/UIBindings.h"
#include "ui/effects/FilterScript.h"
#include "ui/effects/ModelEffects.h"
#include "ui/effects/PanelEffects.h"

namespace bindings {

namespace {

/// Scripts call half of these functions on an object, which has no state.
struct MaterialBridge : Component<ui::UIMaterial> {
    using Name = const std::string&;

    // These eight accessors are non-static, unlike the entries made with Material::Call, so a
    // script needs an object to call them on. The material still comes from findId and index in
    // each call, and one object can therefore serve many materials.
    void SetColor(int findId, int index, Name name, engine::Color color) { At(findId, index).SetColor(name, color); }
    engine::Color GetColor(int findId, int index, Name name) { return At(findId, index).GetColor(name); }
    void SetInt(int findId, int index, Name name, int value) { At(findId, index).SetInt(name, value); }
    int GetInt(int findId, int index, Name name) { return At(findId, index).GetInt(name); }
    void SetFloat(int findId, int index, Name name, float value) { At(findId, index).SetFloat(name, value); }
    float GetFloat(int findId, int index, Name name) { return At(findId, index).GetFloat(name); }
    void SetVector(int findId, int index, Name name, engine::Vector4 value) {
        At(findId, index).SetVector(name, value);
    }
    engine::Vector4 GetVector(int findId, int index, Name name) { return At(findId, index).GetVector(name); }
};

void BindMaterial(script::Binder& binder) {
    using ui::UIMaterial;
    using Material = MaterialBridge;
    auto c = binder.cls<Material>("luaBridge.UIBridge.UIMaterialBridge");
    // Scripts need this constructor to get the object on which SetColor, GetColor and the other
    // accessors of named properties are called.
    c.ctor();
    c.fn("SetTextureOffset", Material::Call<&UIMaterial::SetTextureOffset>);
    c.fn("SetMainTexOffset", Material::Call<&UIMaterial::SetMainTexOffset>);
    c.fn("SetTex2Offset", Material::Call<&UIMaterial::SetTex2Offset>);
    c.fn("GetTextureOffset", Material::Call<&UIMaterial::GetTextureOffset>);
    c.fn("GetMainTexOffset", Material::Call<&UIMaterial::GetMainTexOffset>);
    c.fn("GetTex2Offset", Material::Call<&UIMaterial::GetTex2Offset>);
    // The two alpha setters are bound with kQuietWithoutComponent and the offset functions above
    // without it, so a part that lacks a UIMaterial isn't treated alike by both groups.
    c.fn("SetMainTexAlpha", Material::Call<&UIMaterial::SetMainTexAlpha, kQuietWithoutComponent>);
    c.fn("SetAlphaPropertyBlock", Material::Call<&UIMaterial::SetAlphaPropertyBlock, kQuietWithoutComponent>);
    c.fn("SetColor", &Material::SetColor).fn("GetColor", &Material::GetColor);
    c.fn("SetInt", &Material::SetInt).fn("GetInt", &Material::GetInt);
    c.fn("SetFloat", &Material::SetFloat).fn("GetFloat", &Material::GetFloat);
    c.fn("SetVector", &Material::SetVector).fn("GetVector", &Material::GetVector);
}

void BindFilter(script::Binder& binder) {
    using ui::FilterScript;
    using Filter = Component<FilterScript>;
    auto c = binder.cls<Filter>("luaBridge.UIBridge.FilterScriptBridge");
    c.ctor();
    // Writing goes through the method, while reading takes the field scaleVal directly. Binding
    // the field for writing as well would bypass whatever the method does.
    c.fn("SetScaleVal", Filter::Call<&FilterScript::SetScaleVal>)
        .fn("GetScaleVal", Filter::Get<&FilterScript::scaleVal>);
}

void BindSinMotion(script::Binder& binder) {
    using ui::ModelSinMotion;
    using SinMotion = Component<ModelSinMotion>;
    auto c = binder.cls<SinMotion>("luaBridge.UIBridge.MotionSinModelBridge");
    c.ctor();
    // Only the setter is bound as quiet; the getter, which has to return a value, keeps the
    // default.
    c.fn("SetModelMotionEnabled", SinMotion::Call<&ModelSinMotion::SetEnabled, kQuietWithoutComponent>)
        .fn("GetModelMotionEnabled", SinMotion::Call<&ModelSinMotion::IsEnabled>);
}

void BindRenderItem(script::Binder& binder) {
    using ui::MyRenderItem;
    using RenderItem = Component<MyRenderItem>;
    auto c = binder.cls<RenderItem>("luaBridge.UIBridge.MyRenderItemBridge");
    c.ctor();
    c.fn("SetAlpha", RenderItem::Call<&MyRenderItem::SetAlpha, kQuietWithoutComponent>);
}

}  // namespace

void BindEffects(script::Binder& binder) {
    // The list holds plain function pointers, so a further binder must have the same signature,
    // taking a script::Binder& and returning nothing.
    for (auto bind : {BindMaterial, BindFilter, BindSinMotion, BindRenderItem}) bind(binder);
}

}  // namespace bindings
