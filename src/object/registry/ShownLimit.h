#pragma once

#include <cstdint>
#include <set>

namespace object {

class DisplayObject;

/// How many figures the true world shows at once. Of those that are too many, the newest that aren't important are
/// hidden until others have gone. See core::QualityLevel::MaxShowComplexObjectNum.
class ShownLimit {
public:
    /// After any change of the object.
    void Check(DisplayObject& object);
    /// Shows hidden ones while there is room. Not right after objects were deleted: a scene may just be ending.
    void Update();
    void Show(DisplayObject& object);
    void NoteDeletion();
    void Clear();

    int ShownCount() const { return static_cast<int>(counted_.size()); }
    int ShieldCount() const { return static_cast<int>(shielded_.size()); }

private:
    /// Negative where there are too many.
    int Room() const;

    std::set<std::uint32_t> counted_, important_, shielded_;  ///< handles; the others are among the first
    double lastDeletion_ = 0;                                 ///< milliseconds
};

}  // namespace object
