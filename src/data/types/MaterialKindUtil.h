#pragma once

/// The materials of merged effects, numbered as the content tools store them.
namespace data::MaterialKindUtil {

/// Those with two textures, which scroll.
constexpr bool HasSecondLayer(int materialKind) {
    return materialKind == 2 || materialKind == 3 || materialKind == 6 || materialKind == 7;
}

}  // namespace data::MaterialKindUtil
