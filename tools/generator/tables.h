/// The generator's share for schema/tables/: the struct of a row, and the codec::TableType by which it is loaded.
#pragma once
#include "schema.h"

namespace generator {

bool IsTableFile(const google::protobuf::FileDescriptor& file);

/// Raises for a file that is no table.
Code GenerateTable(const google::protobuf::FileDescriptor& file);

}  // namespace generator
