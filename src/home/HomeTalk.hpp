#pragma once
#include "core/App.hpp"
#include "records/master/home.hpp"

namespace App
{

// What is said after the line with that priority, in a circle. Nobody says by themselves what is meant for a touch,
// unless there is nothing else. None when the last line isn't among several.
Ref<const MstHomeTalkRecord> GetNextTalk(
    const List<Ref<const MstHomeTalkRecord>>& talks, int64_t lastPriority, bool isTap);

} // namespace App
