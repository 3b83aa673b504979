/*
 * Reads the translation dictionary from a stream and looks texts up in it. The stream is read
 * strictly in order: a number, the translations, the texts by key, the images, and last the label
 * styles, which ReadLabelStyles takes from where Read stopped.
 */
#include "core/language/Localization.h"

#include "core/language/LanguageJson.h"
#include "core/stream/QelmarStream.h"
#include "engine/log/Log.h"

namespace core {
namespace {

std::map<std::string, std::string> ReadTexts(QelmarStream& stream) {
    std::map<std::string, std::string> texts;
    for (int left = stream.ReadInt(); left > 0; --left) {
        // Read on its own first, since the order in which arguments are evaluated isn't fixed. A
        // repeated key keeps its first text.
        std::string key = stream.ReadString();
        texts.emplace(std::move(key), stream.ReadString());
    }
    return texts;
}

}  // namespace

std::string Localization::Get(const std::string& key) const {
    auto found = dictionary_.byKey.find(key);
    return found != dictionary_.byKey.end() ? found->second : key;
}

std::vector<ImageText> Localization::GetTexts(const std::string& key) const {
    auto found = dictionary_.images.find(key);
    if (found == dictionary_.images.end()) return {};
    // Translated in a copy, so the dictionary keeps the originals that serve as keys. A text
    // without a translation stays as it is.
    std::vector<ImageText> texts = found->second;
    for (ImageText& text : texts)
        if (auto translation = dictionary_.translations.find(text.text); translation != dictionary_.translations.end())
            text.text = translation->second;
    return texts;
}

Localization::Dictionary Localization::Read(QelmarStream& stream) {
    Dictionary dictionary;
    // The value isn't used, but has to be read to reach the tables.
    stream.ReadInt();
    dictionary.translations = ReadTexts(stream);
    dictionary.byKey = ReadTexts(stream);
    for (int left = stream.ReadInt(); left > 0; --left) {
        std::vector<ImageText>& texts = dictionary.images[stream.ReadString()];
        // For a repeated image the last list wins, unlike in ReadTexts.
        texts.clear();
        for (int textsLeft = stream.ReadInt(); textsLeft > 0; --textsLeft) {
            std::string text = stream.ReadString();
            const std::string style = stream.ReadString();
            texts.push_back({std::move(text), {}});
            if (!style.empty()) texts.back().style = LanguageJson::ReadImageTextStyle(style);
        }
    }
    return dictionary;
}

void Localization::LoadDictionary(QelmarStream* stream) {
    if (!stream) {
        dictionary_ = {};
        engine::Log::Error("翻译资源加载失败！");
        return;
    }
    engine::Log::Info("start load translater");
    try {
        // Read fills a dictionary of its own, so if it throws, the old texts stay. If
        // ReadLabelStyles throws, the new ones are already in place.
        dictionary_ = Read(*stream);
        ReadLabelStyles(*stream);
    } catch (const std::exception& error) {
        engine::Log::Exception(error, "翻译资源加载失败！");
        return;
    }
    engine::Log::Info("end load translater");
}

}  // namespace core
