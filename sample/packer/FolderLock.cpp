/*
 * Takes a lock on the folder itself, which the system drops when the process ends, so that no lock
 * file is left behind.
 */
#include "packer/FolderLock.h"

#include <cerrno>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <thread>

#include <fcntl.h>
#include <sys/file.h>

#include "engine/log/Error.h"

namespace sample {

void LockFolder(const std::string& folder) {
    std::filesystem::create_directories(folder);
    // Nothing closes this descriptor, as the lock lasts only while it is open.
    const int lock = open(folder.c_str(), O_RDONLY | O_CLOEXEC);
    // A client that was closed just now needs a moment to end.
    for (int tries = 0; flock(lock, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK; ++tries) {
        // With 100 ms between tries, the message comes after about one second and the error after
        // eight.
        if (tries == 80) throw engine::Error("another one already runs in " + folder + "; name another folder");
        if (tries == 10) std::puts("Waiting for another client or packer that runs in the same folder...");
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
}

}  // namespace sample
