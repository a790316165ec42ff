/*
 * Takes the key and the link domain from build macros and puts the subdomain before the latter.
 */
#include "core/define/LinkDefine.hpp"

namespace App::AttributionDefine
{

std::string_view DeveloperKey() { return HOVRA_ATTRIBUTION_KEY; }
std::string LinkHost() { return std::string(SubDomain) + "." + HOVRA_ATTRIBUTION_DOMAIN; }

} // namespace App::AttributionDefine
