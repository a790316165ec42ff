#pragma once
#include "base/Text.hpp"
#include "core/App.hpp"
#include "engine/Callback.hpp"
#include "engine/Routine.hpp"
#include "records/user/profile_names.hpp"

#include <string>

namespace Engine
{
class SceneObject;
}

namespace App
{

// What lists of other players lead to. The buttons of an empty one are hidden.
struct PlayerHooks
{
    // A window below that object; it ends when it is closed.
    static inline Callback<Routine(SceneObject* parent, Ref<ProfileDisplayData> profile)> ShowPlayerProfile;
    static inline Callback<Routine(Ref<ProfileDisplayData> profile)> ShowTwitter; // what they write elsewhere

    // Some of them, to be asked to become friends, in a window below that object. It ends when it is closed.
    struct FriendOffer
    {
        std::string Title;
        List<Ref<FriendData>> FriendDatas;
        std::string Tag = {}; // what is said of each of them; may be empty
        List<int64_t> FriendIds = {}, NpcIds = {}; // of them: who is a friend already, whom nobody plays
        bool DispGoodButton = false; // each can be given a heart
    };
    static inline Callback<Routine(SceneObject* parent, FriendOffer offer)> OfferFriends;
};

} // namespace App
