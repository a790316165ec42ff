#pragma once
#include <iosfwd>
#include <string>

namespace Content
{

struct BundlePackSetting
{
    std::string ContentFolder; // with bundles.json
    std::string BuiltFolder; // what the build has made of it: pictures, sounds
    std::string Output; // the content server's root
};

// Makes everything that players download, as bundles.json lists it, and beside it the list and the checksum that they
// ask for first. False when there is a fault, which `out` tells.
bool PackBundles(const BundlePackSetting& setting, std::ostream& out);

} // namespace Content
