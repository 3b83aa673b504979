/*
 * Formats a moment in local time and adds the decimals of the second itself.
 */
#include "client/log/LocalTime.h"

#include <ctime>

namespace client {

using namespace std::chrono;

std::string LocalTime(const char* format, int decimals, system_clock::time_point moment) {
    // Floors, so the fraction isn't negative before 1970 either.
    const auto whole = floor<seconds>(moment);
    const std::time_t time = system_clock::to_time_t(whole);
    std::tm local;
    localtime_r(&time, &local);
    char text[64];
    std::string result(text, std::strftime(text, sizeof text, format, &local));
    const auto fraction = duration_cast<microseconds>(moment - whole);
    // The added million keeps leading zeros: 45678 microseconds give 1045678, and 3 decimals of
    // that are 045.
    return result + std::to_string(1'000'000 + fraction.count()).substr(1, static_cast<std::size_t>(decimals));
}

}  // namespace client
