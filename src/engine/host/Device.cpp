#include "engine/host/Device.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <mutex>
#include <random>
#include <thread>

#include <GLES3/gl3.h>
#include <SDL.h>
#include <arpa/inet.h>
#include <ifaddrs.h>
#include <malloc.h>
#include <net/if.h>
#include <sys/sysinfo.h>
#include <sys/utsname.h>
#include <unistd.h>

#include "engine/files/File.h"
#include "engine/host/Application.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"
#include "engine/window/Window.h"

namespace engine::Device {
namespace {

/// The first line of a file of the system's own; empty where there is none.
std::string SystemText(const char* path) {
    try {
        std::string text = File::ReadText(path);
        return text.substr(0, text.find('\n'));
    } catch (const FileError&) {
        return "";
    }
}

Value ReadId() {
    static std::mutex s_mutex;
    static std::string& id = *new std::string;
    static std::string& path = *new std::string;
    std::lock_guard lock(s_mutex);
    std::string current = Application::PersistentFolder() + "/" + Device::kIdFile;
    if (current == path) return id;
    path = current;
    std::random_device random;
    id.clear();
    for (int i = 0; i < 32; ++i) id += "0123456789abcdef"[random() % 16];
    try {
        // Accounts hang on the id that is there, so one that can't be read now stays for the next time.
        std::string old = std::filesystem::exists(path) ? File::ReadText(path) : "";
        old = old.substr(0, old.find('\n'));
        if (!old.empty()) return id = old;
        File::Write(path, id);
    } catch (const std::exception& error) {
        Log::Error(std::string("The device has this id only until the game ends: ") + error.what());
    }
    return id;
}

Value ReadName() {
    char name[256] = {};
    return gethostname(name, sizeof name - 1) == 0 ? name : "";
}

Value ReadModel() {
    std::string model = SystemText("/sys/class/dmi/id/product_name");
    return model.empty() ? "Computer" : model;
}

Value ReadOperatingSystem() {
    std::string system = "Linux";
    utsname kernel;
    if (uname(&kernel) == 0) system += std::string(" ") + kernel.release + " " + kernel.machine;
    try {
        std::string about = File::ReadText("/etc/os-release");
        constexpr std::string_view kName = "PRETTY_NAME=\"";
        std::size_t start = about.find(kName);
        if (start == std::string::npos) return system;
        start += kName.size();
        return about.substr(start, about.find('"', start) - start) + " / " + system;
    } catch (const FileError&) {
        return system;
    }
}

Value ReadProcessorFrequency() {
    if (auto kiloHertz = ParseNumber<double>(SystemText("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq")))
        return Saturate<int>(*kiloHertz / 1000);
    try {
        std::string about = File::ReadText("/proc/cpuinfo");
        std::size_t start = about.find("cpu MHz");
        start = start == std::string::npos ? start : about.find(':', start);
        if (start == std::string::npos) return 0;
        std::string_view number(about.data() + start + 1, about.find('\n', start) - start - 1);
        return Saturate<int>(ParseNumber<double>(number).value_or(0));
    } catch (const FileError&) {
        return 0;
    }
}

Value ReadProcessorCount() {
    return std::max(1, static_cast<int>(std::thread::hardware_concurrency()));
}

Value ReadSystemMemory() {
    struct sysinfo info;
    if (sysinfo(&info) != 0) return 0;
    return Saturate<int>(static_cast<double>(info.totalram) * info.mem_unit / (1 << 20));
}

Value ReadBattery() {
    int percent = -1;
    SDL_GetPowerInfo(nullptr, &percent);
    return percent < 0 ? -1 : percent / 100.0;
}

/// Of the first local network that is up; empty without one.
Value ReadHostAddress() {
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return "";
    std::string address;
    for (const ifaddrs* entry = all; entry && address.empty(); entry = entry->ifa_next) {
        if (!entry->ifa_addr || entry->ifa_addr->sa_family != AF_INET) continue;
        if (!(entry->ifa_flags & IFF_UP) || (entry->ifa_flags & IFF_LOOPBACK)) continue;
        char text[INET_ADDRSTRLEN] = {};
        inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(entry->ifa_addr)->sin_addr, text, sizeof text);
        address = text;
    }
    freeifaddrs(all);
    return address;
}

Value ReadHasNetwork() {
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return false;
    bool found = false;
    for (const ifaddrs* entry = all; entry; entry = entry->ifa_next) {
        bool address =
            entry->ifa_addr && (entry->ifa_addr->sa_family == AF_INET || entry->ifa_addr->sa_family == AF_INET6);
        found |= address && (entry->ifa_flags & IFF_RUNNING) && !(entry->ifa_flags & IFF_LOOPBACK);
    }
    freeifaddrs(all);
    return found;
}

template <GLenum name>
Value ReadGraphicsText() {
    const GLubyte* text = Window::IsOpen() ? glGetString(name) : nullptr;
    return text ? reinterpret_cast<const char*>(text) : "";
}

template <GLenum name>
Value ReadGraphicsNumber() {
    GLint number = 0;
    if (Window::IsOpen()) glGetIntegerv(name, &number);
    return number;
}

bool HasExtension(std::string_view extension) {
    GLint count = 0;
    if (Window::IsOpen()) glGetIntegerv(GL_NUM_EXTENSIONS, &count);
    for (GLint i = 0; i < count; ++i)
        if (extension == reinterpret_cast<const char*>(glGetStringi(GL_EXTENSIONS, static_cast<GLuint>(i))))
            return true;
    return false;
}

/// Drivers that don't tell have no memory of their own and may take half of the system's.
Value ReadGraphicsMemory() {
    if (!Window::IsOpen()) return 0;
    constexpr GLenum kDedicatedKilobytes = 0x9047;
    GLint kilobytes = 0;
    if (HasExtension("GL_NVX_gpu_memory_info")) glGetIntegerv(kDedicatedKilobytes, &kilobytes);
    return kilobytes > 0 ? kilobytes / 1024 : SystemMemory() / 2;
}

Value Yes() {
    return true;
}
Value No() {
    return false;
}
Value Zero() {
    return 0;
}

struct Fact {
    std::string_view name;
    Value (*read)();
};

constexpr Fact kReport[] = {
    {"supportsRawShadowDepthSampling", Yes},
    {"supportsMotionVectors", No},
    {"supportsRenderToCubemap", Yes},
    {"supportsImageEffects", Yes},
    {"supports3DTextures", Yes},
    {"supports2DArrayTextures", Yes},
    {"supports3DRenderTextures", Yes},
    {"supportsCubemapArrayTextures", [] { return Value(HasExtension("GL_EXT_texture_cube_map_array")); }},
    {"copyTextureSupport", [] { return Value("Basic"); }},
    {"supportsComputeShaders", No},
    {"supportsInstancing", Yes},
    {"supportsHardwareQuadTopology", No},
    {"supports32bitsIndexBuffer", Yes},
    {"supportsSparseTextures", No},
    {"supportedRenderTargetCount", ReadGraphicsNumber<GL_MAX_DRAW_BUFFERS>},
    {"supportsMultisampledTextures", Zero},
    {"supportsTextureWrapMirrorOnce", Zero},
    {"usesReversedZBuffer", No},
    {"npotSupport", [] { return Value("Full"); }},
    {"maxTextureSize", ReadGraphicsNumber<GL_MAX_TEXTURE_SIZE>},
    {"maxCubemapSize", ReadGraphicsNumber<GL_MAX_CUBE_MAP_TEXTURE_SIZE>},
    {"supportsAsyncCompute", No},
    {"supportsGPUFence", No},
    {"supportsAsyncGPUReadback", No},
    {"supportsShadows", Yes},
    {"graphicsMultiThreaded", No},
    {"graphicsShaderLevel", [] { return Value(30); }},
    {"graphicsDeviceVersion", ReadGraphicsText<GL_VERSION>},
    {"batteryLevel", ReadBattery},
    {"operatingSystem", ReadOperatingSystem},
    {"operatingSystemFamily", [] { return Value("Linux"); }},
    {"processorFrequency", ReadProcessorFrequency},
    {"processorCount", ReadProcessorCount},
    {"systemMemorySize", ReadSystemMemory},
    {"deviceUniqueIdentifier", ReadId},
    {"deviceName", ReadName},
    {"supportsAccelerometer", No},
    {"deviceModel", ReadModel},
    {"supportsLocationService", No},
    {"supportsVibration", No},
    {"supportsAudio", [] { return Value(std::filesystem::exists("/dev/snd")); }},
    {"deviceType", [] { return Value(Application::IsPhone() ? "Handheld" : "Desktop"); }},
    {"graphicsMemorySize", ReadGraphicsMemory},
    {"graphicsDeviceName", ReadGraphicsText<GL_RENDERER>},
    {"graphicsDeviceVendor", ReadGraphicsText<GL_VENDOR>},
    {"graphicsDeviceID", Zero},
    {"graphicsDeviceVendorID", Zero},
    {"graphicsDeviceType", [] { return Value("OpenGLES3"); }},
    {"graphicsUVStartsAtTop", No},
    {"supportsGyroscope", No},
    {"supportsASTC_RGBA_8x8", [] { return Value(HasExtension("GL_KHR_texture_compression_astc_ldr")); }},
    {"supportsETC2_RGBA8", Yes},
};

std::mutex s_mutex;
std::map<std::string, Value, std::less<>>& Pretended() {
    static auto& pretended = *new std::map<std::string, Value, std::less<>>;
    return pretended;
}

Value Ask(const Fact& fact) {
    {
        std::lock_guard lock(s_mutex);
        auto found = Pretended().find(fact.name);
        if (found != Pretended().end()) return found->second;
    }
    return fact.read();
}

}  // namespace

std::string Id() {
    return Ask({"deviceUniqueIdentifier", ReadId}).AsText();
}
std::string Name() {
    return Ask({"deviceName", ReadName}).AsText();
}
std::string Model() {
    return Ask({"deviceModel", ReadModel}).AsText();
}
std::string OperatingSystem() {
    return Ask({"operatingSystem", ReadOperatingSystem}).AsText();
}
int ProcessorCount() {
    return Saturate<int>(Ask({"processorCount", ReadProcessorCount}).AsInteger());
}
int ProcessorFrequency() {
    return Saturate<int>(Ask({"processorFrequency", ReadProcessorFrequency}).AsInteger());
}
int SystemMemory() {
    return Saturate<int>(Ask({"systemMemorySize", ReadSystemMemory}).AsInteger());
}
float Battery() {
    return static_cast<float>(Ask({"batteryLevel", ReadBattery}).AsNumber());
}
MemoryUse UsedMemory() {
    MemoryUse use;
    const std::string pages = SystemText("/proc/self/statm");  // all, then the resident ones
    if (const std::size_t second = pages.find(' '); second != std::string::npos) {
        const std::string_view resident(pages.data() + second + 1, pages.find(' ', second + 1) - second - 1);
        use.resident = ParseNumber<std::int64_t>(resident).value_or(0) * sysconf(_SC_PAGESIZE);
    }
    const struct mallinfo2 heap = mallinfo2();
    use.allocated = static_cast<std::int64_t>(heap.uordblks + heap.hblkhd);
    use.reserved = static_cast<std::int64_t>(heap.arena + heap.hblkhd);
    return use;
}
std::string GraphicsName() {
    return Ask({"graphicsDeviceName", ReadGraphicsText<GL_RENDERER>}).AsText();
}
int GraphicsMemory() {
    return Saturate<int>(Ask({"graphicsMemorySize", ReadGraphicsMemory}).AsInteger());
}
std::string HostAddress() {
    return Ask({"hostAddress", ReadHostAddress}).AsText();
}
bool HasNetwork() {
    return Ask({"hasNetwork", ReadHasNetwork}).AsBool();
}

std::vector<std::pair<std::string_view, Value>> Report() {
    std::vector<std::pair<std::string_view, Value>> report;
    for (const Fact& fact : kReport) report.emplace_back(fact.name, Ask(fact));
    return report;
}

void Pretend(std::string_view fact, Value value) {
    std::lock_guard lock(s_mutex);
    if (value.IsNone())
        Pretended().erase(std::string(fact));
    else
        Pretended().insert_or_assign(std::string(fact), std::move(value));
}

}  // namespace engine::Device
