/*
 * Makes one run of the packer from three arguments. It ends with 0 even where nothing is new, with
 * 1 after an exception and with 2 for a wrong count.
 */
#include <cstdio>

#include "engine/log/Error.h"
#include "packer/FolderLock.h"
#include "packer/Packer.h"

int main(int count, char** arguments) {
    if (count != 4) {
        std::fputs("packer GAME RELEASE1 FOLDER\n  packs what has changed in the game's sources\n", stderr);
        return 2;
    }
    try {
        // Comes first, so that a failure here stops the packer from being made.
        sample::LockFolder(arguments[3]);
        sample::Packer packer(arguments[1], arguments[2], arguments[3]);
        const bool isNew = packer.Run();
        std::printf("%s release %d\n", isNew ? "Packed" : "Nothing is new in", packer.Release());
    } catch (const std::exception& error) {
        std::fprintf(stderr, "The game can't be packed: %s\n", error.what());
        return 1;
    }
}
