#pragma once

#include <string>
#include <vector>

namespace sample {

/// What keepers have written, the oldest first. It lies in a file, a line for each entry, so that it is still there
/// when the server comes back.
class HarbourBook {
public:
    /// Without a file it ends with the server.
    explicit HarbourBook(std::string file = {});

    struct Entry {
        std::string keeper, text;
    };
    void Write(Entry entry);
    const std::vector<Entry>& Entries() const { return entries_; }

private:
    std::string file_;
    std::vector<Entry> entries_;
};

}  // namespace sample
