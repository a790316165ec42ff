#pragma once

namespace App
{

// The same for plain objects: made when it is first asked for, there until the end.
template <class T>
class Singleton
{
public:
    static T* Instance()
    {
        static T instance;
        return &instance;
    }
};

} // namespace App
