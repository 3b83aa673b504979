#pragma once

#include <memory>
#include <vector>

#include "object/display/DisplayObject.h"

namespace element {

/// What a track changes about a figure for a while. Several can change the same thing at the same time: the latest one
/// is seen, and with the last one that ends, everything is as the first one has found it.
///
///     struct Flashing {                                              // `Before`: how it was
///         explicit Flashing(const object::DisplayObject&) {}         // when the first one begins
///         void PutBack(object::DisplayObject& figure) const { figure.SetNodeOptionValue(0); }
///     };
///     FigureChange<Flashing> flash_;                                 // in the track
///
///     flash_.Begin(figure);
///     figure->SetNodeOptionValue(0.5f);
template <class Before>
class FigureChange {
public:
    FigureChange() = default;
    FigureChange(const FigureChange&) = delete;
    ~FigureChange() { End(true); }

    /// Before the change. True where nobody else changes it at the moment.
    bool Begin(const std::shared_ptr<object::DisplayObject>& figure) {
        if (shared_) return true;
        static std::vector<std::weak_ptr<Shared>> s_all;
        std::erase_if(s_all, [](const auto& each) { return each.expired(); });
        for (const auto& each : s_all)
            if (auto shared = each.lock(); shared->figure.lock() == figure) {
                shared_ = std::move(shared);
                return false;
            }
        shared_ = std::make_shared<Shared>(figure, Before(*figure));
        s_all.push_back(shared_);
        return true;
    }
    bool IsOn() const { return shared_ != nullptr; }
    /// Without `restore` the figure stays as it is now, whoever else changes it.
    void End(bool restore) {
        if (!shared_) return;
        const std::shared_ptr<Shared> shared = std::exchange(shared_, nullptr);
        const std::shared_ptr<object::DisplayObject> figure = shared->figure.lock();
        if (!restore)
            shared->figure.reset();
        else if (shared.use_count() == 1 && figure && !figure->bWillDestroy())
            shared->before.PutBack(*figure);
    }

private:
    struct Shared {
        Shared(std::weak_ptr<object::DisplayObject> figure, Before before)
            : figure(std::move(figure)), before(std::move(before)) {}
        std::weak_ptr<object::DisplayObject> figure;
        Before before;
    };
    std::shared_ptr<Shared> shared_;
};

/// Whether scripts want it to be seen. Whoever hides or shows a figure for a while changes this.
struct WasShown {
    explicit WasShown(const object::DisplayObject& figure) : isShown(figure.WantsShow()) {}
    void PutBack(object::DisplayObject& figure) const {
        figure.SetShow(isShown);
        if (const auto mount = figure.GetMount(); mount && !mount->IsShow()) figure.SetShowWith(false);
    }
    bool isShown;
};

/// For what only one track of a kind at a time may do to a figure: the others see it from Begin's answer.
template <class Track>
struct IsTaken {
    explicit IsTaken(const object::DisplayObject&) {}
    void PutBack(object::DisplayObject&) const {}
};

}  // namespace element
