#pragma once

#include <string>

namespace resource {

/// What the resources ask of the table of features, which display objects bring.
class FeatureTable {
public:
    virtual ~FeatureTable() = default;

    /// The id of a resource by its name there; 0 where there is none.
    virtual int GetFeatureResId(const std::string& name) const = 0;

    static FeatureTable& Nobody();
};

}  // namespace resource
