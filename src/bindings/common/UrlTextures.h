#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/graphics/Texture.h"
#include "engine/objects/Handle.h"

namespace bindings {

/// Pictures that aren't part of the package: from the web, or of the publisher's skin. Each is loaded once, kept while
/// somebody holds it, and put into all windows that wait for it.
///
/// `key` is the picture's address, or its name in the skin. Scripts hear each time that a load has ended, well or not.
/// Main thread only.
class UrlTextures {
public:
    enum Mode : int {
        InMemory = 0,
        FromCopy = 1,  ///< the device keeps a copy, and it is used from then on
        Anew = 2,      ///< fetched again for the copy; a picture that is held stays
        OfSkin = 3,
    };

    /// Holds the picture. A find-id above 0 names what is to show it.
    static void Load(const std::string& key, int mode, int findId, int index);
    /// Shows what is there already.
    static void Show(const std::string& key, int findId, int index);
    /// 0 while there is none.
    static int Width(const std::string& key);
    static int Height(const std::string& key);
    /// Nobody waits for it any more, and one holder less. With the last one it goes; windows go on showing it, unless
    /// it is to be destroyed, and it ends when memory is freed and none does.
    static void Release(const std::string& key, bool destroy);

private:
    struct Entry {
        engine::Handle<engine::Texture2D> texture;
        int holders = 0;
        std::vector<std::pair<int, int>> waiting;
    };
    static void Download(const std::string& key, const std::string& source, const std::string& copy);
    static void OnLoaded(const std::string& key, engine::Texture2D* texture);
    static void Tell(const std::string& key);
    /// Where the device keeps it: under its own name, if that is one of a picture.
    static std::string CopyPath(const std::string& url);

    static std::map<std::string, Entry> s_entries;
};

}  // namespace bindings
