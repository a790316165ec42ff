// Which draws the player can make now.
#pragma once
#include "core/App.hpp"
#include "data/rules/shop/GachaUtil.hpp"

namespace App::GachaUtil
{

using namespace Shared::GachaUtil;

struct CurrentGachas
{
    List<int64_t> Ids; // in the order of the table
    bool IsRedraw = false; // the player must take one of these first
};
CurrentGachas GetCurrentGachaIds(const QueryContext& context = {});

bool IsPaidBy(const MstGachaSetRecord* set, MstGachaPayTypeEnum payType, const MasterdataAccessor& master);
int64_t GetGachaTicketNum(const MstGachaSetRecord* set, const QueryContext& context = {});

} // namespace App::GachaUtil
