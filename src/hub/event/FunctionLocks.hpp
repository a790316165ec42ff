#pragma once
#include "hub/HubBase.hpp"
#include "records/master/common.hpp"
#include "records/master/mission.hpp"

namespace App
{

// What the player can't do yet, and what opens it.
class FunctionLocks : public virtual HubBase
{
public:
    struct FunctionLock
    {
        bool IsLocked = true;
        std::string Message; // empty when nobody is meant to know
        List<Ref<const MstLockConditionRecord>> Unmet = List<Ref<const MstLockConditionRecord>>::Empty();

        explicit operator bool() const { return IsLocked; }
    };
    // A function for which the design data name no condition stays locked.
    FunctionLock IsFunctionLock(MstLockFunctionEnum function) const;
    FunctionLock IsFunctionLock(MstEventTypeEnum eventType) const; // whether such events can't be played

private:
    bool IsMet(const MstLockConditionRecord& condition) const;
};

} // namespace App
