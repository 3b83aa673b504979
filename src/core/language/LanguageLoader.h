#pragma once

#include <memory>
#include <vector>

#include "core/language/LanguageResources.h"
#include "core/language/PreloadTask.h"

namespace core {

/// Loads what the languages bring with them, then the fonts and the dictionary of the current one.
/// Errors are logged, and the rest goes on.
class LanguageLoader : public PreloadTask, public std::enable_shared_from_this<LanguageLoader> {
    ENGINE_TYPE(LanguageLoader);

public:
    void Start() override;
    void OnResInfoUpdated() override { Start(); }
    bool IsDone() override;
    float Progress() override;

private:
    struct Item {
        int id;
        bool done = false;
    };
    void Load(int id);
    void OnLoaded(const LanguageResources::Loaded& resource);
    void ReadConfig(const LanguageResources::Loaded& resource);
    void LoadLanguage();

    int configId_ = 0, dictionaryId_ = 0;  ///< 0 but while they load
    std::vector<Item> items_;
};

}  // namespace core
