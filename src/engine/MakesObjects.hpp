#pragma once

namespace Engine
{

// A component that makes objects below its own. Whoever looks for them before anything wakes, asks it for them.
class MakesObjects
{
public:
    virtual ~MakesObjects() = default;
    virtual void Prepare() = 0; // once
};

} // namespace Engine
