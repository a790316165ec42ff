#pragma once
#include "core/QelComponent.hpp"

namespace App
{

// Sets up every service of the app, once, in an order in which the later ones find what they need. It stands last in
// the first scene, whose root objects stay until the end.
class AppBoot final : public QelComponent
{
private:
    void WhenCreated() override;
    static void JoinFolders();
    static void KeepFirstScene();
    static void RememberVersion();
};

} // namespace App
