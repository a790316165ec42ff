#pragma once
#include "drama/stage/DramaPart.hpp"
#include "engine/ClipPlayer.hpp"

#include <deque>

namespace App
{

// Short notices that come one after the other, while the story goes on.
class DramaNotification final : public DramaPart
{
public:
    using NotificationType = DramaCommandNotification::NotificationType;

    void AddNotification(const Ref<const DramaCommandNotification>& notification); // nothing for an unknown type

private:
    struct NotificationObject
    {
        NotificationType Type{};
        Handle<ClipPlayer> Player; // its "Default" is the whole notice

        void Bind(SceneFields& fields) { fields.Bind(NAMED(Type, Player)); }
    };

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_instances)); }
    Routine ShowAll();

    std::vector<NotificationObject> _instances;
    std::deque<Handle<ClipPlayer>> _notificationQueue; // the first one is shown
};

} // namespace App
