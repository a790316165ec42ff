// Texts to share, and what sharing earns.
#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/web_names.hpp"

namespace App
{

// Words that must not be posted as they are, in the order in which they are replaced. Each replacement works on what
// those before it left.
List<Ref<const MstSnsHashTagReplaceRecord>> GetRecords(const MasterTable<MstSnsHashTagReplaceRecord>& table);
Text Replace(const MasterdataAccessor& master, Text text);

Ref<const MstSnsMessageParamRecord> GetRecord(
    const MasterTable<MstSnsMessageParamRecord>& table, MstSnsMessageEnum message);
Ref<const MstSnsPointFromParamRecord> GetRecord(
    const MasterTable<MstSnsPointFromParamRecord>& table, MstSnsPointFromEnum source);

} // namespace App
