#pragma once
#include "core/QelComponent.hpp"

namespace App
{

// A page of the record book. Its canvas creates it below one of its own objects, and asks it before anything else gets
// the input: only a ready page can be left with the back key, or covered by the side menu.
class VarnelPage : public QelComponent
{
public:
    virtual bool IsReady() const = 0; // waits for the player
    virtual void SetCommonMenu() = 0; // rests below the side menu, until BackState
    virtual bool IsStateCommonMenu() const = 0;
    virtual void BackState() = 0;
};

} // namespace App
