#include "drama/place/DramaCamera.hpp"
#include "drama/player/DramaSystem.hpp"

namespace App
{

// Leads the camera, and says who is seen sharply.
class DramaControlCamera final : public IDramaControl, public IDramaControlAsync
{
    Routine PreCheckCommand(Ref<const DramaSceneData> scene) override
    {
        std::vector<Ref<const DramaCommandCamera>> commands;
        for (const auto& command : scene->CommandDatas)
            if (const auto camera = GetTarget<DramaCommandCamera>(command))
                commands.push_back(camera);
        if (const auto camera = Stage())
            co_yield camera->CreateFocusCameras(std::move(commands));
    }

    void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool forceSkip) override
    {
        operation.AddSyncOperation(WaitCommandFlags::Camera, command, Lead(command->Camera, forceSkip));
    }
    void UpdateCommandAsync(
        Ref<const DramaCommandData> command, IDramaAsyncOperation& operation, bool forceSkip) override
    {
        operation.AddAsyncOperation(WaitCommandFlags::Camera, command, Lead(command->Camera, forceSkip));
    }
    bool IsSkipEnable() const override { return true; } // what has begun ends by itself

    static Handle<DramaCamera> Stage()
    {
        const auto drama = DramaSystem::Instance();
        return drama ? drama->DramaCamera() : nullptr;
    }
    static Routine Lead(Ref<const DramaCommandCamera> command, bool forceSkip)
    {
        if (const auto camera = Stage(); camera && command)
            co_yield camera->UpdateCamera(command, forceSkip);
    }
};

DRAMA_COMMAND(Camera, DramaControlCamera)

} // namespace App
