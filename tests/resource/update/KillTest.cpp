#include <csignal>
#include <cstdlib>

#include <dlfcn.h>
#include <fcntl.h>
#include <spawn.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include "core/files/FileHelper.h"
#include "resource/update/Game.h"

namespace {

/// So many changes of the disk later the process is killed. Negative for never.
std::atomic<int> s_left = -1;

void CountChange() {
    if (s_left >= 0 && s_left-- == 0) kill(getpid(), SIGKILL);
}

}  // namespace

// These take the places of the system's functions in this program, and do the same.
extern "C" {

int rename(const char* from, const char* to) noexcept {
    CountChange();
    return renameat(AT_FDCWD, from, AT_FDCWD, to);
}
int mkdir(const char* path, mode_t mode) noexcept {
    CountChange();
    return mkdirat(AT_FDCWD, path, mode);
}
int remove(const char* path) noexcept {
    CountChange();
    if (unlinkat(AT_FDCWD, path, 0) == 0) return 0;
    return errno == EISDIR ? unlinkat(AT_FDCWD, path, AT_REMOVEDIR) : -1;
}
ssize_t pwrite(int file, const void* bytes, size_t count, off_t position) {
    CountChange();
    return syscall(SYS_pwrite64, file, bytes, count, position);
}
/// The end of what was written is not in the file yet.
int fclose(std::FILE* file) {
    CountChange();
    static const auto close = reinterpret_cast<int (*)(std::FILE*)>(dlsym(RTLD_NEXT, "fclose"));
    return close(file);
}
int syncfs(int file) noexcept {
    CountChange();
    return static_cast<int>(syscall(SYS_syncfs, file));
}

}  // extern "C"

namespace resource {
namespace {

namespace fs = std::filesystem;

/// What the processes do that the next test kills: all that a player can do to the files.
TEST(KilledClient, DISABLED_Runs) {
    client::BuildConfig::oriResVersion = "2";
    Player player(std::atoi(std::getenv("KILL_PORT")));
    const int killAfter = std::atoi(std::getenv("KILL_AFTER"));
    const bool repairs = std::getenv("KILL_REPAIR");
    if (!repairs) s_left = killAfter;
    player.device.Start();
    bool isUnpacked = false;
    player.device.packs->RequestUnpack("packed", [&] { isUnpacked = true; });
    EXPECT_TRUE(player.device.Until([&] { return isUnpacked; }));
    const bool isNew = player.Check().starts_with("update");
    std::string ends;
    if (isNew) ends += player.Update();
    if (player.CheckExtra().starts_with("update")) ends += player.UpdateExtra();
    if (repairs) s_left = killAfter;
    if (repairs && isNew)
        ends += player.End([&](auto onDone, auto, auto onError) { player.updates->DeepCheck(onDone, {}, onError); });
    EXPECT_TRUE(ends == "" || ends == "done" || ends == "donedone" || ends == "donedonedone") << ends;
    s_left = -1;
}

class KillTest : public testing::Test {
protected:
    KillTest() {
        fs::remove_all("data");
        game::MakePackage();
        game::PutAll(server);
        setenv("KILL_PORT", std::to_string(server.Port()).c_str(), 1);
        setenv("ASAN_OPTIONS", "detect_leaks=0", 1);
    }
    ~KillTest() override { unsetenv("KILL_REPAIR"); }

    /// True when it has come to its end.
    bool Run(int killAfter) {
        setenv("KILL_AFTER", std::to_string(killAfter).c_str(), 1);
        char self[] = "/proc/self/exe", filter[] = "--gtest_filter=KilledClient.*",
             disabled[] = "--gtest_also_run_disabled_tests";
        char* arguments[] = {self, filter, disabled, nullptr};
        pid_t child;
        EXPECT_EQ(posix_spawn(&child, self, nullptr, nullptr, arguments, environ), 0);
        int status = 0;
        waitpid(child, &status, 0);
        EXPECT_TRUE(WIFSIGNALED(status) ? WTERMSIG(status) == SIGKILL : WEXITSTATUS(status) == 0);
        return WIFEXITED(status);
    }

    /// Starts the client without an update, and looks at every resource that it should have, and every file.
    std::string Faults() {
        Player player(server.Port());
        player.device.Start();
        std::string faults = Player::Missing();
        if (core::GameConfig::s_bExtraPackDownloaded) faults += Player::Missing(game::kFirstExtra);
        std::error_code none;
        for (const fs::directory_entry& entry : fs::directory_iterator("data/art", none)) {
            const std::string name = entry.path().filename().string();
            int id = 0, version = 0;
            if (std::sscanf(name.c_str(), "r%d_v%d.kq", &id, &version) != 2 ||
                engine::File::ReadText(entry.path()) != game::Content(id, version))
                faults += "bad " + name + " ";
        }
        return faults;
    }
    void ExpectAll() {
        EXPECT_EQ(Faults(), "");
        EXPECT_EQ(core::FileHelper::LoadResVersion("data/res_version.kq"), 3);
        EXPECT_TRUE(core::GameConfig::s_bExtraPackDownloaded);
        for (int id = game::kFirstPacked; id < game::kFirstPacked + game::kCount; ++id)
            EXPECT_TRUE(fs::exists("data/art/r" + std::to_string(id) + "_v1.kq")) << id;
        for (const fs::directory_entry& entry : fs::directory_iterator("data"))
            EXPECT_NE(entry.path().extension(), ".zip") << entry.path();
    }

    ContentServer server;
};

/// Each run is killed a little later than the one before, until one comes to its end.
TEST_F(KillTest, AnUpdateGoesOnWhereItWas) {
    int kills = 0;
    for (; !Run(kills); ++kills) ASSERT_EQ(Faults(), "") << kills;
    EXPECT_GT(kills, 10);
    ExpectAll();
}

TEST_F(KillTest, ARepairLosesNothingForGood) {
    setenv("KILL_REPAIR", "1", 1);
    int kills = 0;
    for (int after = 0; !Run(after); after += 1 + after / 5, ++kills) {
        ASSERT_EQ(Faults(), "") << after;
        ASSERT_TRUE(Run(-1)) << after;
        ExpectAll();
        fs::remove_all("data");
    }
    EXPECT_GT(kills, 10);
}

}  // namespace
}  // namespace resource
