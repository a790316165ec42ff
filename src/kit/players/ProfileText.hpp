#pragma once
#include "base/Text.hpp"
#include "core/App.hpp"
#include "engine/Callback.hpp"
#include "engine/Routine.hpp"
#include "records/master/message_ids_names.hpp"
#include "records/user/profile.hpp"

namespace App
{

// Something that players write about themselves.
struct ProfileText
{
    MstMessageTypeEnum Name{}; // what it is called
    Text ProfileData::* Field = nullptr;
    size_t MaxLength = 0;
    bool CanEmpty = false, IsPublic = true;
    bool IsAnyChange = false; // tells the player that it isn't for ever
    std::string Message = {}; // before what is asked for
};

// The player writes it anew. Ends when the dialog has closed; the callback hears of a text that the server has taken.
Routine EditProfileText(ProfileText text, Callback<void()> onChange);

} // namespace App
