#include "hub/session/HubPlayerView.hpp"

#include "hub/DataManager.hpp"

namespace App
{

const UserData* HubPlayerView::User() const { return &_hub.User(); }
bool HubPlayerView::IsLogin() const { return _hub.IsLogin; }
bool HubPlayerView::IsMasterReceived() const { return _hub.IsMasterReceived; }

} // namespace App
