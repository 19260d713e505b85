// Bytes to structs and back, by the field numbers of the descriptors that are loaded at run time.
#pragma once
#include "codec/types.h"
namespace codec {
class Binder;

struct Status {
  std::string error;
  explicit operator bool() const { return error.empty(); }
};

class Codec {
 public:
  Codec();
  ~Codec();
  Status add_descriptor_set(std::string_view bytes);  // before the first message; any order, repeats allowed

  // A message within a google.protobuf.Any, as the network layer exchanges them.

  // A bare message of a named type.

  // Whether a struct fits the loaded type of its name, with all its members: for a test over all_types().
  Status check(const TypeInfo&) const;

  Status decode_any(std::string_view any, void* message, const TypeInfo&) const;
  Status encode_any(const void* message, const TypeInfo&, std::string& any) const;
  Status decode_raw(std::string_view type, std::string_view bytes, void* message, const TypeInfo&) const;
  Status encode_raw(std::string_view type, const void* message, const TypeInfo&, std::string& bytes) const;

 private:
  std::unique_ptr<Binder> binder;
};
}  // namespace codec
