#pragma once

#include "element/looks/FigureChange.h"
#include "element/play/ElementTrack.h"

/// Tracks that change how their figure looks, for their time.
namespace element {

class HideTrackData : public TrackData {
public:
    bool ShowState = false;  ///< on, it is shown instead

    void Transfer(RecordStream& stream) override;
};

class HideTrack : public ElementTrack {
public:
    using ElementTrack::ElementTrack;

private:
    bool Prepare() override { return WatchTrackObject(); }
    bool Begin() override;
    void OnDestroy(bool restore) override { change_.End(restore); }

    FigureChange<WasShown> change_;
};

/// Parts of a model that show something else while a skill plays, such as an opened visor, are called "..._open".
class InverseVisibleTrackData : public TrackData {};

/// Shows the hidden ones and hides the others.
class InverseVisibleTrack : public ElementTrack {
public:
    using ElementTrack::ElementTrack;

private:
    /// They change when the first track begins.
    struct OpenParts {
        explicit OpenParts(const object::DisplayObject& figure);
        void PutBack(object::DisplayObject& figure) const;
        std::vector<std::pair<engine::Handle<engine::Node>, bool>> wereActive;
    };
    bool Begin() override;
    void OnDestroy(bool restore) override { change_.End(restore); }

    FigureChange<OpenParts> change_;
};

class ColorExTrackData : public TrackData {
public:
    bool FlashEnabled = true;
    float FlashAmount = 0.5f;  ///< 1 is white

    void Transfer(RecordStream& stream) override;
};

/// The figure turns brighter.
class ColorExTrack : public ElementTrack {
public:
    using ElementTrack::ElementTrack;

private:
    struct Flash {
        explicit Flash(const object::DisplayObject&) {}
        void PutBack(object::DisplayObject& figure) const { figure.SetNodeOptionValue(0); }
    };
    bool Begin() override;
    void OnDestroy(bool restore) override { change_.End(restore); }

    FigureChange<Flash> change_;
};

class AfterImageTrackData : public TrackData {
public:
    float ImageDuration = 1, ImageInterval = 0.2f;  ///< seconds
    engine::Color MixColor{0.7f, 0.7f, 0.7f, 1};

    void Transfer(RecordStream& stream) override;
};

/// The figure leaves fading pictures of itself behind.
class AfterImageTrack : public ElementTrack {
public:
    using ElementTrack::ElementTrack;

private:
    struct Images {
        explicit Images(const object::DisplayObject& figure) : settings(figure.GetAfterImage()) {}
        void PutBack(object::DisplayObject& figure) const { figure.SetAfterImage(settings); }
        object::AfterImageSlot::Settings settings;
    };
    bool Begin() override;
    void OnDestroy(bool) override { change_.End(true); }

    FigureChange<Images> change_;
};

}  // namespace element
