#pragma once
#include "drama/stage/DramaPart.hpp"

namespace App
{

// The place where a story happens, the room in it, and the weather. Each comes and goes by itself, but a new place has
// no room.
class DramaBackground final : public DramaPart
{
public:
    DramaPrefabResource BackgroundPrefabResource{DramaResourceType::Background}; // places and rooms
    DramaInstanceResource& EnvironmentPrefabResource();

    Routine SetBackground(Ref<const DramaCommandBackground> command);
    Routine StartEnvironmentEffect(int64_t environmentId, bool forceSkip);
    Routine StopEnvironmentEffect(int64_t environmentId, bool forceSkip); // 0: all

    Routine ForceHide(bool immediately) override { return StopEnvironmentEffect(0, immediately); }
    void Clean() override;

private:
    struct BackgroundInfo
    {
        int64_t BgId = 0; // 0: none
        Handle<SceneObject> BgObj;
        void Clear();
    };

    void Bind(SceneFields& fields) override;

    Routine ChangePlace(int64_t backgroundId);
    Routine BuildRoom(int64_t roomId); // around the camera
    Routine ScrapRoom();
    static Routine ShowKneeUps(bool isShown); // a room has only heads
    void ShowPlace(bool isShown);

    Handle<SceneObject> _backgroundTop, _roomTop;
    Handle<SceneObject> _nowhere; // what is seen until there is a place
    BackgroundInfo _bgInfo, _bgRoomInfo;
    std::vector<Handle<SceneObject>> _activeEffects; // the newest last
    std::optional<DramaInstanceResource> _environmentInstanceResource;
};

} // namespace App
