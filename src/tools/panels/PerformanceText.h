#pragma once

#include <string>

#include "engine/scene/Frame.h"

namespace tools {

/// How fast the client runs, what memory it takes, and how many there are of everything that it shows. Whatever isn't
/// there yet has no line.
std::string DescribePerformance();
/// What all that is shown is made of. It looks at each thing, so it isn't for every frame.
std::string DescribeParts();
/// Such as "1小时2分5秒".
std::string DescribePlayTime(int seconds);

/// What frames cost, as a mean of those since the last reading.
class FrameMeter {
public:
    /// Once a frame.
    void Count(const engine::FrameCosts& frame);
    /// None since the last time leaves the reading as it was.
    void Read();
    const engine::FrameCosts& Costs() const { return mean_; }

    /// A bar for each phase of the frame, within a window of the developers' panels. A full one takes all the time that
    /// a frame may take.
    void Draw() const;

private:
    engine::FrameCosts sum_, mean_;
    int frames_ = 0;
};

}  // namespace tools
