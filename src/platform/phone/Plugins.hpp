#pragma once
#include "platform/phone/Phone.hpp"

namespace App
{

// What answers on this system for the phone's class of that name; none for an unknown one.
std::shared_ptr<PhonePlugin> MakePhonePlugin(const std::string& className);

// A class with one object, which it makes when it is first asked for and again after it was given back.
template <class Object>
class PhoneClassOf final : public PhonePlugin
{
public:
    PhoneClassOf()
    {
        On("getInstance",
            [this]
            {
                if (!_object)
                    _object = std::make_shared<Object>();
                return std::shared_ptr<PhonePlugin>(_object);
            });
        On("destroyInstance", [this] { _object = nullptr; });
    }

private:
    std::shared_ptr<Object> _object;
};

} // namespace App
