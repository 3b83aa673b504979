#include "core/device/CommonUtil.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "engine/graphics/RenderTexture.h"
#include "engine/host/Application.h"
#include "engine/host/Device.h"
#include "engine/strings/Convert.h"
#include "engine/strings/Utf8.h"

namespace core {

std::string CommonUtil::FormatLargeNumber(double value, int decimals, bool exactTenThousands) {
    if (std::isnan(value)) return "";
    if (value <= 9999) return std::to_string(engine::Saturate<int>(value));
    if (value <= 99'999'999) return engine::ToText(RoundHalfEven(value / 1e4, exactTenThousands ? decimals : 0)) + "万";
    return engine::ToText(RoundHalfEven(value / 1e8, decimals)) + "亿";
}

double CommonUtil::RoundHalfEven(double value, int decimals) {
    const double factor = std::pow(10.0, decimals);
    double scaled = value * factor;
    // Fewer digits make a half of what is one in decimal, such as 1.015; beyond this they would lose the rest.
    if (std::abs(scaled) < 1 << 20) scaled = static_cast<float>(scaled);
    const double whole = std::trunc(scaled);
    if (std::abs(scaled - whole) != 0.5) return std::round(scaled) / factor;
    return (std::fmod(whole, 2) == 0 ? whole : std::round(scaled)) / factor;
}

std::string CommonUtil::FillPlaceholders(std::string text, std::span<const std::string> values) {
    for (std::size_t i = 0; i < values.size(); ++i) {
        const std::string place = "{" + std::to_string(i) + "}";
        for (std::size_t at = 0; (at = text.find(place, at)) != text.npos; at += values[i].size())
            text.replace(at, place.size(), values[i]);
    }
    return text;
}

void CommonUtil::RequestStoragePermissions() {
    engine::Application::RequestPermission("android.permission.WRITE_EXTERNAL_STORAGE");
    engine::Application::RequestPermission("android.permission.READ_EXTERNAL_STORAGE");
}

std::string CommonUtil::GetOpenGLVer() {
    for (const auto& [fact, value] : engine::Device::Report()) {
        int major = 0, minor = 0;
        if (fact != "graphicsDeviceVersion") continue;
        if (std::sscanf(value.AsText().c_str(), "OpenGL ES %d.%d", &major, &minor) != 2) break;
        char text[16];
        std::snprintf(text, sizeof text, "%x", static_cast<unsigned>(major) << 16 | static_cast<unsigned>(minor));
        return text;
    }
    return "0";
}

std::string CommonUtil::GetSupportFormat() {
    using enum engine::TextureFormat;
    std::string text;
    for (engine::TextureFormat format : {Astc4x4, Astc6x6, Astc8x8, Etc2Rgba8})
        text += engine::Texture2D::IsFormatSupported(format) ? '1' : '0';
    return text;
}

std::string CommonUtil::GetSupportsRenderTextureFormat() {
    return engine::RenderTexture::IsFormatSupported(engine::RenderTextureFormat::Depth) ? "1" : "0";
}

int TextLengthUtil::GetWeightedByteLength(std::string_view text) {
    int length = 0;
    for (char16_t unit : engine::ToUtf16(text)) length += unit < 0x800 ? 2 : 3;
    return length;
}

}  // namespace core
