#pragma once

#include <memory>
#include <string>

#include "cutscene/preview/CutScenePreview.h"
#include "resource/items/ResourceRef.h"
#include "tools/qa/QATestDriver.h"

namespace sample {

/// What no script reaches, for those who build the client: F12 shows the catalogue of tests, with a text that they get,
/// and a slider that leads through the film of the wreck.
class Catalogue {
public:
    Catalogue();

private:
    void Look();
    void Close();
    void Show();
    void ShowFilm();

    int panel_ = 0;
    std::string argument_ = std::string(64, '\0');
    std::unique_ptr<tools::QATestDriver> driver_;
    resource::ResourceRef film_;
    std::unique_ptr<cutscene::CutScenePreview> preview_;
    float time_ = 0;
};

}  // namespace sample
