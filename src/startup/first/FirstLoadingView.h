#pragma once

#include <string>

#include "engine/canvas/Image.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/Text.h"
#include "engine/objects/Handle.h"

namespace startup {

/// Background, text and progress bar of the first screen.
///
/// The bar shows the screen's download while there is one. Else it can fill itself over a time; it then holds
/// at 98 % until somebody sets it.
class FirstLoadingView : public engine::Component {
    ENGINE_TYPE(FirstLoadingView);

public:
    // The template fills these.
    engine::Handle<engine::Image> bar_loading;
    engine::Handle<engine::Text> lab_prog, lab_desc;
    engine::Handle<engine::Image> img_bg;

    /// Never less than one percent.
    void SetProgress(float value);
    void SetDesc(const std::string& text) { lab_desc->text = text; }
    void StartTimedProgress(float seconds);
    void StopTimedProgress() { fillSeconds_ = 0; }

    /// The skin's picture on Android, where it has one, else the package's. The background hides until then.
    void LoadDefaultBackground();
    void ReleaseBackground();

    /// A plain spinner for reviewers, and all of the view for players.
    void ApplyReviewLayout();
    void ApplyNormalLayout();

    /// The first call counts. The screen makes it, since the view's node sleeps at first.
    void Prepare();

    void Awake() override { Prepare(); }
    void Update() override;

    /// Beside the program's data.
    static constexpr const char* DefaultBgPath = "/firstloading/tex_first_loading_default.jpg";

private:
    static constexpr const char *BgNewName = "bg_new", *SpinnerName = "eff_loading";

    /// Anywhere below the view; null where the template has none.
    engine::Node* FindPart(std::string_view name) const;
    void ShowBar(bool show);
    void ShowBackground(bool show);
    void OnBackgroundLoaded(const std::string& url, engine::Texture2D* texture);

    engine::Handle<engine::RectTransform> thumb_;
    engine::Handle<engine::RawImage> picture_;
    float fillSeconds_ = 0;  ///< 0 while the bar doesn't fill itself
    double fillEnd_ = 0;
    bool isPrepared_ = false;
};

}  // namespace startup
