#pragma once

#include "script/binder/ScriptRef.h"

/// Numbers in the places of a script's table, read and written one by one without calls into the scripts.
///
/// Everything goes through Lua's own raw access, so any number fits and a table may grow at any time.
namespace script {

class LuaArrAccessException : public engine::Error {
public:
    using Error::Error;
};

/// Without a table it reads 0 and writes nothing. This base never has one.
class LuaArrAccess : public engine::Record {
    ENGINE_TYPE(LuaArrAccess);

public:
    virtual std::string ToString() const { return "LuaArrAccess Unknown Type"; }
    /// Keeps the table alive until OnGC; none unpins.
    virtual void OnPin(const ScriptTable&) {}
    virtual void OnGC() {}
    virtual void AutoDetectArch() {}
    virtual bool IsValid() const { return false; }
    /// The table's length: places from 1 up to it can be read and written.
    virtual std::uint32_t GetArrayCapacity() const { return 0; }

    /// These throw LuaArrAccessException for a place that the table doesn't have.
    virtual double GetDouble(int /*index*/) const { return 0; }
    virtual void SetDouble(int /*index*/, double /*value*/) {}
    std::int32_t GetInt(int index) const;
    void SetInt(int index, std::int32_t value) { SetDouble(index, value); }
    std::uint32_t GetUInt(int index) const;
    void SetUInt(int index, std::uint32_t value) { SetDouble(index, value); }
};

class Lua51ArrAccess : public LuaArrAccess {
    ENGINE_TYPE(Lua51ArrAccess);

public:
    std::string ToString() const override;
    void OnPin(const ScriptTable& table) override { table_ = table, known_ = 0; }
    void OnGC() override { OnPin({}); }
    bool IsValid() const override { return static_cast<bool>(table_); }
    std::uint32_t GetArrayCapacity() const override;
    double GetDouble(int index) const override;
    void SetDouble(int index, double value) override;

protected:
    virtual const char* Prefix() const { return "Lua51ArrAccess "; }
    virtual int FirstPlace() const { return 1; }

private:
    bool Check(int index) const;

    ScriptTable table_;
    mutable int known_ = 0;  ///< a length that the table had
};

/// Has a place 0 too, where the table isn't empty.
class LuaJitTablePin : public Lua51ArrAccess {
    ENGINE_TYPE(LuaJitTablePin);

public:
    /// Scripts expect the answer in the logs.
    void AutoDetectArch() override;

protected:
    const char* Prefix() const override { return "LuaJitTablePin "; }
    int FirstPlace() const override { return 0; }
};

struct LuaArrAccessAPI {
    /// What the scripts run on, as they say.
    static inline bool IsLuajit = false;

    static void Init(bool isLuajit) { IsLuajit = isLuajit; }
    static std::shared_ptr<LuaArrAccess> CreateLuaShareAccess();
    static void PinFunction(const ScriptTable& table, const std::shared_ptr<LuaArrAccess>& access);
};

/// A table with its access, for those who fill the same table again and again.
struct PinnedLuaTable {
    explicit PinnedLuaTable(ScriptTable table);
    /// After the table has grown.
    void Repin() { access->OnPin(table); }

    ScriptTable table;
    std::shared_ptr<LuaArrAccess> access;
};

}  // namespace script
