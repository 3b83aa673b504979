#pragma once

#include <memory>
#include <string>

#include "core/stream/QelmarStream.h"
#include "resource/stored/TemplateData.h"

namespace resource {

/// A count from the stream, where each element takes at least so many bytes. A negative one is 0. Throws
/// engine::DataError where they can't all be there.
int ReadCount(core::QelmarStream& stream, std::size_t bytesEach);

/// The base of the loaders of the framework's own formats: records, each behind a number that says what it is.
///
///     while (!loader.ParseStep(RealTimer(), budget)) WaitForNextFrame();
///     if (loader.IsVaild()) Take(loader);
///
/// Whoever owns it runs its steps, one after the other, on one thread at a time. A step that throws, because the
/// data ended early, leaves the loader invalid.
class TokenStreamLoader : public LoaderObject {
    ENGINE_TYPE(TokenStreamLoader);

public:
    /// The resource's name, for messages. The stream may be shared with loaders of what is nested in it.
    TokenStreamLoader(std::string name, std::shared_ptr<core::QelmarStream> stream)
        : m_name(std::move(name)), m_stream(std::move(stream)) {}

    /// Reads at least one record, and more until `budget` seconds have passed since `start` in real time. True
    /// when nothing is left to do, whether the data was good or not.
    bool ParseStep(double start, float budget);
    bool IsVaild() const { return m_valid; }
    bool IsFinifshed() const { return m_finished; }

    void Destroy() override { m_stream.reset(); }

protected:
    static constexpr int kVersionToken = 16;

    virtual int EndToken() const = 0;
    /// Ignores the budget.
    virtual bool ParseAtOnce() const = 0;
    virtual void OnVersionRead() {}
    /// A loader with a list that it hasn't finished gives the list's token again.
    virtual int ReadToken();
    /// Reads what belongs to the token. A long list is read in shares: the call that leaves some of it sets
    /// m_repeatToken, the one that ends it clears it. Data that makes no sense sets m_valid to false.
    virtual void HandleToken(int /*token*/) {}
    virtual void OnFinished() { m_finished = true; }

    engine::Vector3 ReadVector3() { return m_stream->ReadVector3(); }
    engine::Vector2 ReadVector2() { return m_stream->ReadVector2(); }
    /// Stored as three numbers: x, y and z by w.
    engine::Quaternion ReadRotation();
    int ReadCount(std::size_t bytesEach) { return resource::ReadCount(*m_stream, bytesEach); }
    [[noreturn]] void OnUnexpectedEnd();
    bool IsTimeUp() const;

    int m_version = 0;
    std::string m_name;
    std::shared_ptr<core::QelmarStream> m_stream;
    bool m_valid = true, m_finished = false, m_repeatToken = false;
    double m_stepStart = 0;
    float m_stepBudget = 0;
};

}  // namespace resource
