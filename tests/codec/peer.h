/// The other end of the wire, played by protobuf itself: what one side writes, the other must read.
#pragma once
#include <google/protobuf/descriptor.pb.h>
#include <google/protobuf/dynamic_message.h>
#include <filesystem>
#include <memory>
#include <random>
#include <string>

namespace host {

std::string ReadBytes(const std::filesystem::path& path);

/// The descriptor set of one .proto file, given without its first line and its package: both are as in samples.proto.
std::string DescriptorSetOf(const std::string& declarations, const std::string& fileName = "samples.proto");

/// A google.protobuf.Any, by protobuf's own class.
std::string Wrap(const std::string& typeName, const std::string& bytes,
                 const std::string& prefix = "type.googleapis.com/");

/// Making one starts the host anew and gives it the peer's descriptors. Types are named without "sample.".
class Peer {
 public:
  using Message = google::protobuf::Message;

  /// Declares everything as samples.proto does.
  Peer();
  /// Declares this instead.
  explicit Peer(const std::string& declarations);

  /// From protobuf's text format, and back into it.
  std::string Write(const std::string& type, const std::string& text);
  std::string Read(const std::string& type, const std::string& bytes);

  /// Null when protobuf refuses the bytes.
  std::unique_ptr<Message> Parse(const std::string& type, const std::string& bytes);
  /// With numbers of every length and the ends of each range. The same on every run.
  std::string WriteRandom(const std::string& type, int depth);
  /// Whether the two say the same, in whatever order their fields and the items of their maps come.
  bool AreEqual(const std::string& type, const std::string& bytes, const std::string& otherBytes);

 private:
  void Start(const std::string& descriptorSet);
  std::unique_ptr<Message> New(const std::string& type);

  google::protobuf::DescriptorPool pool_;
  google::protobuf::DynamicMessageFactory factory_;
  std::mt19937_64 random_;
};

}  // namespace host
