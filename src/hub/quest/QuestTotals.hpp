#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// What missions count while a quest runs, and the missions themselves.
class QuestTotals : public virtual HubBase
{
};

} // namespace App
