#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/language/ImageText.h"
#include "core/objects/OnDemand.h"
#include "engine/objects/Delegate.h"

namespace core {

class QelmarStream;

/// The texts of the current language. Main thread only.
class Localization {
public:
    static constexpr OnDemand<Localization> Instance{};

    /// The key itself where there is no text.
    std::string Get(const std::string& key) const;
    /// The translated texts of an image.
    std::vector<ImageText> GetTexts(const std::string& key) const;

    /// Replaces all texts; broken data is logged and leaves them. Without a stream there are none.
    void LoadDictionary(QelmarStream* stream);
    /// Gets the rest of the stream: the styles of labels.
    static inline engine::Delegate<void(QelmarStream& stream)> ReadLabelStyles;

private:
    using Texts = std::map<std::string, std::string>;
    struct Dictionary {
        Texts translations;  ///< by the original text
        Texts byKey;
        std::map<std::string, std::vector<ImageText>> images;
    };
    static Dictionary Read(QelmarStream& stream);

    Dictionary dictionary_;
};

}  // namespace core
