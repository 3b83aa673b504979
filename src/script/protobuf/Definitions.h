#pragma once

#include <memory>
#include <set>
#include <string>
#include <string_view>

#include <google/protobuf/dynamic_message.h>

namespace script {

/// The messages that scripts have defined, and those that the library brings along.
class Definitions {
public:
    /// Takes what a .proto file says. Texts have no names, so an import means whatever was loaded before.
    /// Throws DataError with the line of a mistake, and then forgets the text. One that it knows changes nothing.
    void Load(std::string_view text);

    /// An empty message, which mustn't outlive this. Throws ArgumentError where nobody has defined it.
    std::unique_ptr<google::protobuf::Message> Create(const std::string& name);

private:
    google::protobuf::DescriptorPool pool_{google::protobuf::DescriptorPool::generated_pool()};
    google::protobuf::DynamicMessageFactory factory_{&pool_};
    std::set<std::string> known_;  ///< what the texts define, in the library's own form
    std::set<std::string> files_;  ///< whose messages later texts can use
};

}  // namespace script
