/// The generator's share for schema/tables/: the struct of a row, and the codec::TableType by which it is loaded.
#pragma once
#include <google/protobuf/descriptor.h>
#include <string>

namespace generator {

bool IsTableFile(const google::protobuf::FileDescriptor& file);

struct TableCode {
  std::string header, source;
  std::string error;  // why the file is no table; then there is no code
};
TableCode GenerateTable(const google::protobuf::FileDescriptor& file);

}  // namespace generator
