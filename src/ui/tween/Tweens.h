#pragma once

#include "ui/tween/UITweener.h"

namespace engine {
class Light;
class Material;
class Renderer;
class SpriteRenderer;
}  // namespace engine

/// Tweens of what most things have. Each begins with one call, which plays it from the present value on:
///
///     TweenPosition::Begin(*window, 0.3f, {0, 200, 0});
///
/// Without a duration the end is reached within the call.
namespace ui {

class UIRect;
class UIWidget;

/// Tables that lay out what grows and shrinks. `core::Ask<Tables>()`.
class Tables {
public:
    virtual ~Tables() = default;
    /// Has the nearest one above place its content anew. False where there is none.
    virtual bool Reposition(const engine::Node& node) = 0;
    static Tables& Nobody();
};

/// A tween between two values of one type.
template <class T>
class ValueTween : public UITweener {
public:
    T from{}, to{};

    virtual T value() const = 0;
    virtual void SetValue(T value) = 0;

    void SetStartToCurrentValue() override { from = value(); }
    void SetEndToCurrentValue() override { to = value(); }
    void SetCurrentValueToStart() { SetValue(from); }
    void SetCurrentValueToEnd() { SetValue(to); }

protected:
    void OnUpdate(float factor, bool /*isFinished*/) override { SetValue(from * (1 - factor) + to * factor); }

    template <class Tween>
    static Tween* BeginTo(engine::Node& object, float duration, T to, float delay = 0) {
        Tween* tween = UITweener::Begin<Tween>(object, duration, delay);
        if (tween) tween->PlayTo(to);
        return tween;
    }
    void PlayTo(T end) {
        from = value();
        to = end;
        FinishWithoutDuration();
    }
};

/// Of the node's rectangle, its sprite renderer or its material, or else of the first rectangle below it.
class TweenAlpha : public ValueTween<float> {
    ENGINE_TYPE(TweenAlpha);

public:
    static TweenAlpha* Begin(Node& object, float duration, float alpha, float delay = 0) {
        return BeginTo<TweenAlpha>(object, duration, alpha, delay);
    }
    /// 1 where there is nothing to fade.
    float value() const override;
    void SetValue(float alpha) override;

private:
    void Find() const;

    mutable bool found_ = false;
    mutable engine::Handle<UIRect> rect_;
    mutable engine::Handle<engine::SpriteRenderer> sprite_;
    mutable engine::Handle<engine::Material> material_;
};

/// Of the node's widget, its sprite renderer, its material or its light, or else of the first widget below it.
class TweenColor : public ValueTween<engine::Color> {
    ENGINE_TYPE(TweenColor);

public:
    TweenColor() { from = to = engine::kWhite; }
    static TweenColor* Begin(Node& object, float duration, engine::Color color) {
        return BeginTo<TweenColor>(object, duration, color);
    }
    /// Black where there is nothing to colour.
    engine::Color value() const override;
    void SetValue(engine::Color color) override;

private:
    void Find() const;

    mutable bool found_ = false;
    mutable engine::Handle<UIWidget> widget_;
    mutable engine::Handle<engine::SpriteRenderer> sprite_;
    mutable engine::Handle<engine::Material> material_;
    mutable engine::Handle<engine::Light> light_;
};

/// One side of the node's widget, in whole units.
class TweenSize : public ValueTween<int> {
public:
    TweenSize() { from = to = 100; }
    /// The table around it follows.
    bool updateTable = false;

    UIWidget* cachedWidget() const;

protected:
    void OnUpdate(float factor, bool isFinished) override;
};

class TweenWidth : public TweenSize {
    ENGINE_TYPE(TweenWidth);

public:
    static TweenWidth* Begin(UIWidget& widget, float duration, int width);
    int value() const override;
    void SetValue(int width) override;
};

class TweenHeight : public TweenSize {
    ENGINE_TYPE(TweenHeight);

public:
    static TweenHeight* Begin(UIWidget& widget, float duration, int height);
    int value() const override;
    void SetValue(int height) override;
};

/// An anchored rectangle keeps its anchors, and moves by whole units.
class TweenPlace : public ValueTween<engine::Vector3> {
public:
    bool worldSpace = false;

    engine::Vector3 value() const override;
    void SetValue(engine::Vector3 position) override;
};

class TweenPosition : public TweenPlace {
    ENGINE_TYPE(TweenPosition);

public:
    static TweenPosition* Begin(Node& object, float duration, engine::Vector3 position) {
        return BeginTo<TweenPosition>(object, duration, position);
    }
    static TweenPosition* StartTween(Node& object, float duration, engine::Vector3 position, bool worldSpace);
};

/// Along a curve that leaves `from` towards `controlPoint`.
class TweenBezier : public TweenPlace {
    ENGINE_TYPE(TweenBezier);

public:
    engine::Vector3 controlPoint;

    /// Both start a plain TweenPosition.
    static TweenPosition* Begin(Node& object, float duration, engine::Vector3 position) {
        return TweenPosition::Begin(object, duration, position);
    }
    static TweenPosition* Begin(Node& object, float duration, engine::Vector3 position, bool worldSpace) {
        return TweenPosition::StartTween(object, duration, position, worldSpace);
    }

protected:
    void OnUpdate(float factor, bool isFinished) override;
};

/// Degrees about x, y and z.
class TweenRotation : public ValueTween<engine::Vector3> {
    ENGINE_TYPE(TweenRotation);

public:
    bool quaternionLerp = false;  ///< turns the short way

    static TweenRotation* Begin(Node& object, float duration, engine::Vector3 degrees) {
        return BeginTo<TweenRotation>(object, duration, degrees);
    }
    engine::Vector3 value() const override;
    void SetValue(engine::Vector3 degrees) override;

protected:
    void OnUpdate(float factor, bool isFinished) override;
};

class TweenScale : public ValueTween<engine::Vector3> {
    ENGINE_TYPE(TweenScale);

public:
    TweenScale() { from = to = engine::kOne; }
    bool updateTable = false;  ///< the table around it follows

    static TweenScale* Begin(Node& object, float duration, engine::Vector3 scale) {
        return BeginTo<TweenScale>(object, duration, scale);
    }
    engine::Vector3 value() const override;
    void SetValue(engine::Vector3 scale) override;

protected:
    void OnUpdate(float factor, bool isFinished) override;
};

/// Place, rotation and scale, from one node to another.
class TweenTransform : public UITweener {
    ENGINE_TYPE(TweenTransform);

public:
    engine::Handle<engine::Transform> from;  ///< none starts where the node is
    engine::Handle<engine::Transform> to;
    bool parentWhenFinished = false;  ///< it then belongs to `to`

    static TweenTransform* Begin(Node& object, float duration, engine::Transform* from, engine::Transform* to);
    static TweenTransform* Begin(Node& object, float duration, engine::Transform* to) {
        return Begin(object, duration, nullptr, to);
    }

protected:
    void OnUpdate(float factor, bool isFinished) override;

private:
    bool hasStart_ = false;
    engine::Vector3 startPosition_, startScale_;
    engine::Quaternion startRotation_;
};

}  // namespace ui
