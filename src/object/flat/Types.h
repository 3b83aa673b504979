#pragma once

namespace object {

/// Makes the figures of flat games known, their elements and their files. Afterwards effects of flat games are flat
/// too.
void RegisterFlatTypes();

}  // namespace object
