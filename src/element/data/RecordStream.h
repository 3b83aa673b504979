#pragma once

#include <optional>

#include "element/data/ElementDataRecord.h"
#include "resource/stored/Transfer.h"

/// Fields with their names, for RecordStream.
#define FIELDS(...) #__VA_ARGS__, __VA_ARGS__

namespace element {

/// Takes records to and from files, as bytes ("element.bytes") or as text ("element.ini"). Both hold the same values in
/// the same order. It also sets fields by their names, as people write them. Fields are numbers, bools, texts, vectors,
/// lists of these, and other records.
///
///     void FollowObjectTrackData::Transfer(RecordStream& stream) {
///         AttachPosTrackData::Transfer(stream);
///         stream.Enum(FIELDS(AttachPoint), &core::ModelPartUtil::ToPartType);  // says what an unknown number means
///         stream(FIELDS(EndOnLost, Weight));
///         stream.Since(39, FIELDS(StickToGround));  // older files don't have it; a new field raises kVersion
///     }
class RecordStream {
public:
    explicit RecordStream(core::QelmarStream& bytes, int version = ElementDataConst::kVersion)
        : bytes_(&bytes), isRead_(bytes.IsRead()), version_(isRead_ ? version : ElementDataConst::kVersion) {}
    explicit RecordStream(core::TextTokenStream& text, int version = ElementDataConst::kVersion)
        : text_(&text), isRead_(text.IsRead()), version_(isRead_ ? version : ElementDataConst::kVersion) {}
    /// Takes out those that it knows.
    explicit RecordStream(ElementDataRecord::Settings& settings) : settings_(&settings) {}
    const std::set<std::string>& KnownSettings() const { return known_; }

    bool IsRead() const { return isRead_; }
    bool IsText() const { return text_; }
    /// The latest one is written.
    int Version() const { return version_; }

    template <class... T>
    void operator()(const char* names, T&... values) {
        (One(names, values), ...);
    }
    template <class... T>
    void Since(int version, const char* names, T&... values) {
        if (version_ >= version) (*this)(names, values...);
    }
    template <class E>
    void Enum(const char* name, E& value, E (*fromNumber)(int)) {
        int number = static_cast<int>(value);
        (*this)(name, number);
        if (isRead_) value = fromNumber(number);
    }
    /// What files have there, and nobody reads.
    template <class T>
    void Unused(T value) {
        if (!settings_) (*this)("", value);
    }
    /// Records begin with a text that tells people where they are.
    void Marker(const char* name);
    /// A list behind its count. Each element takes at least so many bytes.
    template <class T, class Each>
    void List(std::vector<T>& list, std::size_t bytesEach, Each&& each) {
        if (bytes_)
            resource::TransferList(*bytes_, list, bytesEach, each);
        else if (text_)
            resource::TransferList(*text_, list, bytesEach, each);
    }

private:
    /// `names` moves on to the next one.
    template <class T>
    void One(const char*& names, T& value) {
        if constexpr (requires { value.Transfer(*this); })
            value.Transfer(*this);
        else if (bytes_)
            resource::Transfer(*bytes_, value);
        else if (text_)
            resource::Transfer(*text_, value);
        else if (const std::optional<std::string> setting = TakeSetting(names))
            Set(*setting, value);
    }
    std::optional<std::string> TakeSetting(const char*& names);
    static void Set(const std::string& setting, std::string& value) { value = setting; }
    static void Set(const std::string& setting, auto& value) {
        core::TextTokenStream numbers = SplitSetting(setting);
        try {
            resource::Transfer(numbers, value);
        } catch (const engine::Error&) {
            throw engine::DataError("this can't be " + setting);
        }
        if (numbers.HasMore()) throw engine::DataError("this can't be " + setting);
    }
    static core::TextTokenStream SplitSetting(std::string setting);

    core::QelmarStream* bytes_ = nullptr;
    core::TextTokenStream* text_ = nullptr;
    ElementDataRecord::Settings* settings_ = nullptr;
    std::set<std::string> known_;
    bool isRead_ = true;
    int version_ = ElementDataConst::kVersion;
};

}  // namespace element
