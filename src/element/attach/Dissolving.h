#pragma once

#include "core/service/QualityLevel.h"

namespace element {

/// The same track for effects that dissolve. Where the picture's quality doesn't allow them, it shows nothing for its
/// time.
template <class Track>
class Dissolving : public Track {
public:
    using Track::Track;

protected:
    bool Begin() override {
        if (core::QualityLevel::DissolveEnabled) return Track::Begin();
        this->ReportOnce("engine close dissolve effect，can not play element");
        return true;
    }
};

}  // namespace element
