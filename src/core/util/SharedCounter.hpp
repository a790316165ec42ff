#pragma once

namespace App
{

// Counts the users of something that is loaded once for all of them.
struct SharedCounter
{
    int Count = 0;

    void AddRef() { ++Count; }
    void Release() { --Count; }
    bool IsFree() const { return Count < 1; }
};

} // namespace App
