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
///     rope material=rope segementNum=12 randomWidth=0.03 randomHeight=0.4
///     sparks picture=glow rate=60 life=0.3,0.8 speed=1,2 size=0.03,0.08 gravity=0.5 angle=30
///     smoke picture=fog burst=12 seconds=1 life=1,2 speed=0.2 size=0.3 grow=0.3,1 colors=#d0d0d080,#d0d0d000
///
/// A trail follows its place: widths and colours go from the newest to the oldest. Bolts and ropes have lines, with a
/// number for each in every list. The other names are those of the client's own components, render::TrailBehaviour,
/// render::LightingBoltBehaviour and render::LinkTargetBehaviour.
///
/// Sparks glow, and smoke covers. They rise in a cone of `angle` degrees, or to all sides above 90, and stay behind
/// where their place moves: `rate` in a second, for `seconds` or always, and `burst` at once. Where two numbers stand,
/// each has its own between them. Rain is like smoke that falls, out of an `area` of two lengths. `colors` and `grow`,
/// a part of its size, go from its birth to its end. With a `strength` of 2 the picture has its own colours. With
/// stretch=1,0.1 it trails behind, by its size and by how fast it flies.
///
/// sheet=4,2 shows the parts of a picture one after another while a particle lives, from the upper left on. With
/// lying=yes pictures lie, and mesh=Cube, Sphere, Capsule, Cylinder, Plane or Quad throws such things. dissolve=yes
/// lets them fall apart as they grow old.
///
/// Lines.h tells what all lines have in common. Throws engine::DataError, which names what is wrong and the line.
core::Bytes MakeEffect(std::string_view text, const std::string& name, const Numbers& numbers, std::vector<int>& needs);

}  // namespace sample
