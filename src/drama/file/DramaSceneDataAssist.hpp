#pragma once
#include "drama/file/DramaSceneData.hpp"

namespace App
{

// The numbers by which a story's answers are remembered, and what its important answers lead to.
class DramaSceneDataAssist
{
public:
    void Setup(const DramaSceneData* scene); // collects them
    void RegisterReadId(int32_t id) { _readIds.push_back(id); }
    const List<int32_t>& GetReadIds() const { return _readIds; } // absent before the setup

    // For whoever writes a story: answers without a number get the next free one.
    int32_t GetNextReadId() const; // 0 when all are taken
    void AutoAssignReadId(DramaSceneData& scene);
    static void AutoSetupImportantInfo(DramaSceneData& scene);

private:
    List<int32_t> _readIds;
};

} // namespace App
