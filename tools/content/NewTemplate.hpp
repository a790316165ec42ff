#pragma once
#include <iosfwd>
#include <string>

namespace Content
{

// Writes templates/NAME.json with an object for each thing that the component class refers to, laid out by its kind, to
// be arranged by hand; for "scenes/NAME" a scene, with what every screen has. False when there is no such class, or
// there is such a file already.
bool NewTemplate(const std::string& folder, const std::string& className, const std::string& name, std::ostream& out);

} // namespace Content
