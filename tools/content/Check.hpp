#pragma once
#include <iosfwd>
#include <string>

namespace Content
{

// Builds every scene and template without letting anything wake, and tells each fault with its file and line. Fields
// that refer to something and are left out are told, too, but they are no faults. True when there is none.
bool Check(const std::string& folder, std::ostream& out);

} // namespace Content
