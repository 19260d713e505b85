/// A plugin for protoc: of every .proto file it makes a header of plain structs, and a .cc that describes them.
#include <google/protobuf/compiler/code_generator.h>
#include <google/protobuf/compiler/plugin.h>
#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/io/zero_copy_stream.h>
#include <memory>
#include <stdexcept>
#include "messages.h"
#include "tables.h"

namespace generator {
namespace {

namespace compiler = google::protobuf::compiler;
namespace io = google::protobuf::io;

void Write(compiler::GeneratorContext& context, const std::string& name, const std::string& text) {
  const std::unique_ptr<io::ZeroCopyOutputStream> file(context.Open(name));
  io::CodedOutputStream(file.get()).WriteString(text);
}

class Plugin final : public compiler::CodeGenerator {
  uint64_t GetSupportedFeatures() const override { return FEATURE_PROTO3_OPTIONAL; }

  bool Generate(const google::protobuf::FileDescriptor* file, const std::string& /*parameter*/,
                compiler::GeneratorContext* context, std::string* error) const override {
    try {
      const Code code = IsTableFile(*file) ? GenerateTable(*file) : GenerateMessages(*file);
      Write(*context, StemOf(*file) + ".h", code.header);
      Write(*context, StemOf(*file) + ".cc", code.source);
      return true;
    } catch (const std::runtime_error& fault) {
      *error = fault.what();
      return false;
    }
  }
};

}  // namespace
}  // namespace generator

int main(int count, char** arguments) {
  const generator::Plugin plugin;
  return google::protobuf::compiler::PluginMain(count, arguments, &plugin);
}
