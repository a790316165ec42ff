#pragma once

namespace App
{

// Whoever opened the record book and gave it no callback.
struct IEventSystemVarnel
{
    virtual ~IEventSystemVarnel() = default;
    virtual void CloseVarnel() = 0;
};

} // namespace App
