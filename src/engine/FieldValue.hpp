#pragma once
#include "base/Json.hpp"
#include "engine/FieldType.hpp"

namespace Engine
{

// Fills a field that holds a plain value: a number, a text, a colour, a curve … False when it refers to something that
// stands elsewhere; a value that doesn't fit throws, with its file and line.
bool ReadValue(const FieldType& type, void* field, const Shared::Json& value);

// A list of numbers; `least` to `most` of them.
std::vector<float> ReadFloats(const Shared::Json& value, size_t least, size_t most);

} // namespace Engine
