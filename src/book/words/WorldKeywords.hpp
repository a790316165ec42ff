#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/user/progress.hpp"

namespace App
{

// The words that stories outside the towns have given, by pages. Those of an event show how many are still to be found;
// of the wide world's only what the player has.
using WorldKeywordPages = List<List<Ref<const KeywordData>>>;
WorldKeywordPages GetWorldKeywordPages(int64_t chapterId, const QueryContext& context = {}); // of an event, or 0

} // namespace App
