/*
 * Gives scripts access by place to the numbers in one of their own tables. CreateLuaShareAccess
 * picks the class by IsLuajit, so Init has to come before the first access is made; OnPin then
 * hands over the table. Integers travel as doubles through GetDouble and SetDouble, and with a
 * pinned table both ask Check, which compares the place with a remembered length.
 */
#include "script/binder/PinnedLuaTable.h"

#include "client/log/CLog.h"
#include "engine/strings/Convert.h"

namespace script {

ENGINE_DEFINE(LuaArrAccess, engine::Record, "stable.LuaArrAccess") {
    type.Method("ToString", &LuaArrAccess::ToString)
        .Method("OnGC", &LuaArrAccess::OnGC)
        .Method("AutoDetectArch", &LuaArrAccess::AutoDetectArch)
        .Method("IsValid", &LuaArrAccess::IsValid)
        .Method("GetArrayCapacity", &LuaArrAccess::GetArrayCapacity)
        .Method("GetInt", &LuaArrAccess::GetInt)
        .Method("SetInt", &LuaArrAccess::SetInt)
        .Method("GetUInt", &LuaArrAccess::GetUInt)
        .Method("SetUInt", &LuaArrAccess::SetUInt)
        .Method("GetDouble", &LuaArrAccess::GetDouble)
        .Method("SetDouble", &LuaArrAccess::SetDouble);
}
ENGINE_DEFINE(Lua51ArrAccess, LuaArrAccess, "stable.Lua51ArrAccess") {}
ENGINE_DEFINE(LuaJitTablePin, Lua51ArrAccess, "stable.LuaJitTablePin") {}

std::int32_t LuaArrAccess::GetInt(int index) const {
    return engine::Saturate<std::int32_t>(GetDouble(index));
}

std::uint32_t LuaArrAccess::GetUInt(int index) const {
    return engine::SaturateBits(GetDouble(index));
}

std::string Lua51ArrAccess::ToString() const {
    // Cut to its lower 32 bits, the address may come out negative; without a table it is 0.
    const auto address = table_ ? reinterpret_cast<std::intptr_t>(table_.Ref()->Identity()) : 0;
    return Prefix() + std::to_string(static_cast<std::int32_t>(address));
}

std::uint32_t Lua51ArrAccess::GetArrayCapacity() const {
    return table_ ? table_.Length() : 0;
}

/// False without a table.
bool Lua51ArrAccess::Check(int index) const {
    if (!table_) return false;
    // Pinning sets known_ to 0, so the first access measures. With 10 remembered, place 7 passes
    // at once, while place 11 measures again and passes if the table has grown that far.
    if (index > known_ || index < 1) known_ = table_.Length();  // finding it takes longer than the access
    // The last test is for place 0 of a LuaJitTablePin, which passes the other two even in an
    // empty table.
    if (index > known_ || index < FirstPlace() || known_ == 0)
        throw LuaArrAccessException("index error " + std::to_string(index) + " " + std::to_string(known_));
    return true;
}

double Lua51ArrAccess::GetDouble(int index) const {
    return Check(index) ? table_.Ref()->GetNumber(index) : 0;
}

void Lua51ArrAccess::SetDouble(int index, double value) {
    if (Check(index)) table_.Ref()->SetNumber(index, value);
}

void LuaJitTablePin::AutoDetectArch() {
    client::CLog::Info("luajit with default arch");
}

std::shared_ptr<LuaArrAccess> LuaArrAccessAPI::CreateLuaShareAccess() {
    if (IsLuajit) return std::make_shared<LuaJitTablePin>();
    return std::make_shared<Lua51ArrAccess>();
}

void LuaArrAccessAPI::PinFunction(const ScriptTable& table, const std::shared_ptr<LuaArrAccess>& access) {
    if (!access) throw engine::NullReferenceError("LuaArrAccess");
    access->OnPin(table);
}

PinnedLuaTable::PinnedLuaTable(ScriptTable table)
    : table(std::move(table)), access(LuaArrAccessAPI::CreateLuaShareAccess()) {
    Repin();
}

}  // namespace script
