#pragma once

#include <map>
#include <string>
#include <vector>

#include "data/table/CsvTableHolder.h"

namespace render {

enum class PostEffectParamKind : int { eFloat = 0, eVector = 1, eTexture = 2, eOutRange = 3 };

/// What a new effect starts with: "float^Power^2&float4^Tint^1^0.5^0^1&tex^Mask".
struct PostEffectRow {
    int id = 0;  ///< a core::PostEffectKind
    std::string name, note, parameterText;
    std::vector<std::string> textureNames;
    std::map<PostEffectParamKind, std::map<std::string, engine::Value>> parameters;

    /// Reads `parameterText`, up to its first broken item.
    void ParseParams();
};

/// The table "posteffect": the parameters of the cameras' image effects.
class PostEffectTable : public data::CsvTableHolder {
    ENGINE_TYPE(PostEffectTable);

public:
    PostEffectTable() { lazyRecords = false; }
    static std::shared_ptr<data::CsvTableHolder> Create() { return std::make_shared<PostEffectTable>(); }

    /// Null for an effect without a row.
    const PostEffectRow* GetRow(int id) const;
    /// Null where there are none of that kind.
    const std::map<std::string, engine::Value>* GetParams(int id, PostEffectParamKind kind) const;
    /// "id;name;note;parameters". The parameters are only kept.
    void AddRowFromText(int key, const std::string& line);
    void SetRowData(int key, const std::string& parameterText);

    void DefineColumns() override;
    void ClearTable() override;
    void BuildRecords() override;
    void ReleaseData(bool clear) override;

private:
    std::map<int, PostEffectRow> rows_;
};

}  // namespace render
