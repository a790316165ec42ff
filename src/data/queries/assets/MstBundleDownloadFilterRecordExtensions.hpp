#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/settings_names.hpp"

#include <string>
#include <vector>

namespace App
{

// Which bundles a download takes, or leaves out, now: filters for their names, each once. Later steps of the prologue
// take those of the earlier ones too. Before the login no filter of a world layer counts.
std::vector<std::string> GetFilterNames(MstBundleDownloadTypeEnum downloadType, const QueryContext& context = {});

} // namespace App
