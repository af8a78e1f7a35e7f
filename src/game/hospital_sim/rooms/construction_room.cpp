#include "game/hospital_sim/rooms/construction_room.h"

#include "engine/graphics/mesh_renderer.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/hospital_sim/departments/level_tables.h"

namespace game {

void ConstructionRoom::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _constructionMaterialColors, _constructionColorMesh, _loader);
}

Routine ConstructionRoom::Init(DepartmentLogicType logicType, std::string abName) {
  _loader->Init(EntryAt(_constructionMaterialColors, static_cast<int>(logicType)), abName, true, AssetType::Material);
  co_await WaitUntil([this] { return _loader->IsDone; });
  if (const auto material = _loader->LoadedObject.As<Material>()) _constructionColorMesh->SetMaterial(material);
}

}  // namespace game
