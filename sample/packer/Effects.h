#pragma once

#include <string_view>
#include <vector>

#include "core/stream/Bytes.h"
#include "packer/Models.h"

namespace sample {

/// Effects that hang on figures or stand in the world, one in each line:
///
///     trail material=wake Time=4 minVertexDistance=0.2 width=0.2,1.3 colors=#cfe4f0a0,#cfe4f000
///     bolt material=bolt srcPos=0,8,0 destPos=1,0,0 segementNum=14,10 randomWidth=0.4,0.1 randomY=0.3,0.3
///
/// A trail follows its place: widths and colours go from the newest to the oldest. A bolt has lines, with a number for
/// each in every list. The other names are those of the client's own components, render::TrailBehaviour and
/// render::LightingBoltBehaviour. Throws engine::DataError, which names what is wrong and the line.
core::Bytes MakeEffect(std::string_view text, const std::string& name, const Numbers& numbers, std::vector<int>& needs);

}  // namespace sample
