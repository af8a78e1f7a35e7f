/*
 * Builds SVG documents that stand alone out of art files that refer to one another. A lookup takes
 * the variables off the name, finds the element among the parsed files and lets a Composer copy it
 * into a new document as a symbol. Copying rewrites the values, and a reference met on the way
 * either queues an id of the same file or imports another drawing, until nothing is left to copy.
 * The parsed files are kept between lookups and are only copied from, so the rewriting has to stay
 * on the copies.
 */
#include "engine/graphics/svg_art.h"

#include <pugixml.hpp>

#include "engine/base/content.h"
#include "engine/base/log.h"
#include "engine/base/slot.h"
#include "engine/base/text.h"
#include "engine/graphics/rasterizer.h"

namespace engine {
namespace {

using Variables = std::map<std::string, std::string, std::less<>>;

constexpr int kDeepestNesting = 12;
// The depth alone does not bound the work: drawings that each use two others would make 2^12 =
// 4096 copies at the deepest level.
constexpr int kMostImports = 2000;

// Reading ends at the first thing that is not a number, and what came before it is kept. "0,0 24
// 24" gives four numbers, an empty text none.
std::vector<float> Numbers(std::string text) {
  std::ranges::replace(text, ',', ' ');
  std::istringstream stream(text);
  return {std::istream_iterator<float>(stream), {}};
}

// Takes "?a=1&b=2" (or "?a=1;b=2", which needs no escaping in XML) off a name and into the variables.
std::string_view TakeVariables(std::string_view name, Variables& variables) {
  const std::size_t question = name.find('?');
  for (std::size_t at = question; at != std::string_view::npos;) {
    const std::size_t next = name.find_first_of("&;", at + 1);
    // After the last separator next is npos, and substr cuts the oversized length at the end of
    // the name.
    const std::string_view pair = name.substr(at + 1, next - at - 1);
    if (const std::size_t equals = pair.find('='); equals != std::string_view::npos) {
      variables[std::string(pair.substr(0, equals))] = pair.substr(equals + 1);
    }
    at = next;
  }
  return name.substr(0, question);
}

// Replaces each var(--name, default), the last first so that a default may hold another.
std::string Substituted(std::string text, const Variables& variables) {
  constexpr std::string_view kOpening = "var(--";
  for (std::size_t at = text.rfind(kOpening); at != std::string::npos;) {
    const std::size_t begin = at + kOpening.size();
    std::size_t end = begin;
    // Counts parentheses to find the one that closes this var, so that a default such as rgb(1, 2,
    // 3) is kept whole.
    for (int depth = 1; end < text.size(); ++end) {
      depth += (text[end] == '(') - (text[end] == ')');
      if (depth == 0) break;
    }
    const std::string_view inside = std::string_view(text).substr(begin, end - begin);
    const std::size_t comma = inside.find(',');
    const auto given = variables.find(Trim(inside.substr(0, comma)));
    const std::string fallback = comma == std::string_view::npos ? "none" : Trim(inside.substr(comma + 1));
    text.replace(at, end + 1 - at, given != variables.end() ? given->second : fallback);
    // The search goes on to the left of what was just put in, so an inserted value is not expanded
    // again and cannot cause an endless loop. With b=blue, "var(--a, var(--b, red))" becomes
    // "var(--a, blue)" and then "blue". At 0 there is nothing to the left, and at - 1 would wrap
    // around to the end.
    at = at == 0 ? std::string::npos : text.rfind(kOpening, at - 1);
  }
  return text;
}

// Takes width and height if both are positive, or else the last two numbers of the viewBox. A
// percentage counts as not stated, since it depends on where the drawing is placed. An empty node
// gives zero, which callers take as having no size.
Vec2 NaturalSize(pugi::xml_node drawing) {
  auto length = [&](const char* name) {
    const pugi::xml_attribute attribute = drawing.attribute(name);
    return std::string_view(attribute.value()).ends_with('%') ? 0.0f : attribute.as_float();
  };
  const Vec2 stated{length("width"), length("height")};
  if (stated.x > 0 && stated.y > 0) return stated;
  const std::vector<float> box = Numbers(drawing.attribute("viewBox").value());
  return box.size() == 4 ? Vec2(box[2], box[3]) : Vec2(0);
}

void SetIfAbsent(pugi::xml_node node, const char* name, const std::string& value) {
  if (!node.attribute(name)) node.append_attribute(name) = value.c_str();
}

// The SVG library leaves out whatever has a drop shadow, so the filter is spelt out in steps that it knows.
void SpellOutDropShadow(pugi::xml_node shadow) {
  // The text is made before the element is removed, because its attributes go with it.
  const std::string steps =
      fmt::format(R"(<feGaussianBlur in="SourceAlpha" stdDeviation="{}"/><feOffset dx="{}" dy="{}" result="shape"/>)"
                  R"(<feFlood flood-color="{}" flood-opacity="{}"/><feComposite in2="shape" operator="in"/>)"
                  R"(<feMerge><feMergeNode/><feMergeNode in="SourceGraphic"/></feMerge>)",
                  shadow.attribute("stdDeviation").as_string("2"), shadow.attribute("dx").as_string("2"),
                  shadow.attribute("dy").as_string("2"), shadow.attribute("flood-color").as_string("black"),
                  shadow.attribute("flood-opacity").as_string("1"));
  pugi::xml_node filter = shadow.parent();
  filter.remove_child(shadow);
  filter.append_buffer(steps.data(), steps.size());
}

}  // namespace

// The parsed files of the art folder.
class SvgArt::Files {
 public:
  // The <svg> or <symbol> element of that name, or an empty node.
  pugi::xml_node FindDrawing(std::string_view name) {
    // A whole file goes before a part of a sheet: "icons/star" is looked for as
    // art/icons/star.svg, and then as the symbol "star" in art/icons.svg.
    if (const pugi::xml_node whole = Root(name)) return whole;
    const std::size_t slash = name.rfind('/');
    if (slash == std::string_view::npos) return {};
    const pugi::xml_node found = FindById(Root(name.substr(0, slash)), name.substr(slash + 1));
    return std::string_view(found.name()) == "symbol" ? found : pugi::xml_node();
  }

  pugi::xml_node Root(std::string_view name) {
    // A file that is missing or malformed gets an entry too, with an empty document, so it is read
    // and reported once and not at each lookup.
    const auto [entry, isNew] = _documents.try_emplace(std::string(name));
    const pugi::xml_document& document = entry->second;
    if (isNew) {
      Read(fmt::format("art/{}.svg", name), entry->second);
      if (const pugi::xml_node root = document.child("svg")) IndexIds(root, _ids[root]);
    }
    return document.child("svg");
  }

  // The first element with that id under an <svg>, which need not be one of the files.
  pugi::xml_node FindById(pugi::xml_node root, std::string_view id) const {
    const auto index = _ids.find(root);
    // A document that was parsed from a loose text has no index and is searched node by node.
    if (index == _ids.end()) return root.find_node([id](auto node) { return id == node.attribute("id").value(); });
    const auto found = index->second.find(id);
    return found == index->second.end() ? pugi::xml_node() : found->second;
  }

  // Told of each fault, and of the file that has it.
  std::function<void(std::string_view where, std::string_view problem)> report = [](auto where, auto problem) {
    LogError(fmt::format("{}: {}", where, problem));
  };

 private:
  using IdIndex = std::unordered_map<std::string_view, pugi::xml_node>;

  static void IndexIds(pugi::xml_node parent, IdIndex& index) {
    for (const pugi::xml_node child : parent.children()) {
      // When an id occurs twice, try_emplace keeps the first in document order, as the search
      // without an index would.
      if (const pugi::xml_attribute id = child.attribute("id")) index.try_emplace(id.value(), child);
      IndexIds(child, index);
    }
  }

  void Read(const std::string& file, pugi::xml_document& document) const {
    const std::optional<std::string> text = Slot<Content>().Read(file);
    // Silent, because a name is tried as a file before it is tried as a part of a sheet, and
    // failing that is normal.
    if (!text) return;
    const pugi::xml_parse_result result = document.load_buffer(text->data(), text->size());
    if (result) return;
    const auto line = 1 + std::ranges::count(std::string_view(*text).substr(0, result.offset), '\n');
    report(fmt::format("{}:{}", file, line), result.description());
    // Drops what was parsed before the fault, so that Root gives an empty node and not half a
    // drawing.
    document.reset();
  }

  std::map<std::string, pugi::xml_document> _documents;
  // The nodes and string views in here point into _documents, so a document must not be dropped or
  // loaded again while its index stands.
  std::map<pugi::xml_node, IdIndex> _ids;
};

// Builds one document out of a drawing and all that it refers to.
class SvgArt::Composer {
 public:
  Composer(Files& files, std::string_view name) : _files(files), _name(name) {}

  // A part that was chosen by a variable, as in href="#hair_var(--style)", and that its file does not have.
  const std::string& MissingPart() const { return _missingPart; }

  std::optional<SvgDrawing> Compose(pugi::xml_node drawing, const Variables& variables) {
    const Vec2 size = NaturalSize(drawing);
    // A drawing that was not found is an empty node of size zero and ends here as well.
    if (size.x <= 0 || size.y <= 0) return std::nullopt;

    pugi::xml_node root = _document.append_child("svg");
    root.append_attribute("xmlns") = "http://www.w3.org/2000/svg";
    root.append_attribute("xmlns:xlink") = "http://www.w3.org/1999/xlink";
    root.append_attribute("viewBox") = fmt::format("0 0 {} {}", size.x, size.y).c_str();
    // Lets the picture be stretched to a shape other than its own when it is shown.
    root.append_attribute("preserveAspectRatio") = "none";
    _definitions = root.append_child("defs");
    const std::string reference = Import(drawing, variables, 0);
    root.append_child("use").append_attribute("href") = reference.c_str();

    std::ostringstream text;
    _document.save(text, "", pugi::format_raw);
    SvgDrawing result{.document = text.str(), .size = size};
    const std::vector<float> most = Numbers(drawing.attribute("data-pixels").value());
    const auto isUsable = [](float side) { return side >= 1 && side <= rasterizer::kLargestSide; };
    // One number serves for both sides, as front and back are then the same: "256" gives 256x256,
    // "512 256" gives 512x256.
    if (!most.empty() && std::ranges::all_of(most, isUsable)) result.mostPixels = Vec2(most.front(), most.back());
    const std::vector<float> edges = Numbers(drawing.attribute("data-slice").value());
    if (edges.size() == 1) result.border = Vec4(edges[0]);
    if (edges.size() == 4) result.border = Vec4(edges[0], edges[1], edges[2], edges[3]);
    return result;
  }

 private:
  // One drawing being copied in. Its ids get a prefix, so that drawings of different files do not clash.
  struct Scope {
    pugi::xml_node source;
    const Variables& variables;
    std::string prefix;
    int depth;
    // Ids are noted here and in wantedIds without the prefix, so that the two can be compared and
    // looked up in the source.
    std::set<std::string> copiedIds;
    std::vector<std::string> wantedIds;
  };

  // Copies a drawing in as a symbol, and gives the reference to it.
  std::string Import(pugi::xml_node drawing, const Variables& variables, int depth) {
    const pugi::xml_node file = drawing.root().child("svg");
    Scope scope{.source = file, .variables = variables, .prefix = fmt::format("p{}-", _imports++), .depth = depth};

    pugi::xml_node symbol = _definitions.append_copy(drawing);
    symbol.set_name("symbol");
    const Vec2 size = NaturalSize(drawing);
    // The symbol's own viewBox and id are set before the attributes of the file are taken over, or
    // a part of a sheet would get those of the whole sheet.
    SetIfAbsent(symbol, "viewBox", fmt::format("0 0 {} {}", size.x, size.y));
    SetIfAbsent(symbol, "id", "drawing");
    // A part leaves its <svg> behind, and with it what it inherited from there, such as a fill; so
    // these attributes move onto the symbol.
    for (const pugi::xml_attribute inherited : file.attributes())
      SetIfAbsent(symbol, inherited.name(), inherited.value());
    // Has to follow the loop above, which may have brought in the file's width and height. The
    // <use> that shows the symbol sets the size.
    symbol.remove_attribute("width");
    symbol.remove_attribute("height");
    Rewrite(symbol, scope);

    // A whole file brings its styles along in its own copy; a part has to fetch those of its
    // sheet.
    if (drawing != file) {
      for (const pugi::xml_node style : file.children("style")) Rewrite(_definitions.append_copy(style), scope);
    }
    // Rewriting a copy can add further ids, so this runs until none is left. Elements that refer
    // to each other in a circle end it too, as an id that was copied is skipped.
    while (!scope.wantedIds.empty()) {
      const std::string id = std::move(scope.wantedIds.back());
      scope.wantedIds.pop_back();
      if (scope.copiedIds.contains(id)) continue;
      if (const pugi::xml_node wanted = _files.FindById(file, id)) Rewrite(_definitions.append_copy(wanted), scope);
    }
    return fmt::format("#{}", symbol.attribute("id").value());
  }

  void Rewrite(pugi::xml_node node, Scope& scope) {
    // Text is rewritten as well, since a <style> may hold var() and url(#...).
    if (node.type() != pugi::node_element) {
      node.set_value(RewriteValue(node.value(), scope).c_str());
      return;
    }
    for (pugi::xml_attribute attribute : node.attributes()) {
      const std::string_view name = attribute.name();
      std::string value = RewriteValue(attribute.value(), scope);
      if (name == "id") {
        scope.copiedIds.insert(value);
        value.insert(0, scope.prefix);
      } else if (name == "href" || name == "xlink:href") {
        // With style=2, "#hair_var(--style)" has become "#hair_2", which differs from what the
        // file says. A reference that no variable changed is not noted as a missing part.
        const bool isChosen = value.starts_with('#') && value != attribute.value();
        if (isChosen && !_files.FindById(scope.source, value.substr(1))) _missingPart = value.substr(1);
        value = RewriteReference(node, value, scope);
      }
      attribute.set_value(value.c_str());
    }
    for (const pugi::xml_node child : node.children()) Rewrite(child, scope);
    // Comes after the children, so that the shadow's attributes already have their variables
    // filled in when they are built into the steps.
    if (const pugi::xml_node shadow = node.child("feDropShadow")) SpellOutDropShadow(shadow);
  }

  static std::string RewriteValue(const char* original, Scope& scope) {
    constexpr std::string_view kOpening = "url(#";
    std::string value = Substituted(original, scope.variables);
    // With the prefix "p3-", "url(#glow)" becomes "url(#p3-glow)", and "glow" is queued to be
    // copied from the source.
    for (std::size_t at = value.find(kOpening); at != std::string::npos; at = value.find(kOpening, at)) {
      at += kOpening.size();
      scope.wantedIds.push_back(value.substr(at, value.find(')', at) - at));
      value.insert(at, scope.prefix);
    }
    return value;
  }

  std::string RewriteReference(pugi::xml_node user, const std::string& reference, Scope& scope) {
    if (reference.starts_with('#')) {
      scope.wantedIds.push_back(reference.substr(1));
      GiveNaturalSize(user, _files.FindById(scope.source, reference.substr(1)));
      return "#" + scope.prefix + reference.substr(1);
    }
    // Other elements, such as an <image>, keep a reference that leads out of the file as it is.
    if (std::string_view(user.name()) != "use") return reference;

    // A copy, so that a drawing placed here sees the variables of the one around it, with those in
    // the reference put over them, while its neighbours see no change.
    Variables variables = scope.variables;
    const pugi::xml_node drawing = _files.FindDrawing(TakeVariables(reference, variables));
    // A drawing that uses itself is not recognised directly; it shows by running into one of the
    // two limits, and both are reported in the same words.
    if (!drawing || scope.depth >= kDeepestNesting || _imports >= kMostImports) {
      _files.report(fmt::format("art/{}", _name),
                    fmt::format("uses \"{}\", which {}", reference, drawing ? "uses itself" : "does not exist"));
      // Copied ids start with a prefix, so this matches none of them and the <use> shows nothing.
      return "#missing";
    }
    GiveNaturalSize(user, drawing);
    return Import(drawing, variables, scope.depth + 1);
  }

  // A <use> without a size shows a drawing at its own size, and one with half a size in its own proportions.
  static void GiveNaturalSize(pugi::xml_node user, pugi::xml_node drawing) {
    const std::string_view kind = drawing.name();
    const Vec2 size = NaturalSize(drawing);
    if ((kind != "symbol" && kind != "svg") || size.x <= 0 || size.y <= 0) return;
    // For a drawing of 100x50, width="20" gives a scale of 0.2 and so a height of 10. With neither
    // side given the scale is 1; with both given nothing is added.
    const float scale = user.attribute("width") ? user.attribute("width").as_float() / size.x
                                                : user.attribute("height").as_float(size.y) / size.y;
    SetIfAbsent(user, "width", fmt::format("{}", size.x * scale));
    SetIfAbsent(user, "height", fmt::format("{}", size.y * scale));
  }

  Files& _files;
  std::string_view _name;
  pugi::xml_document _document;
  pugi::xml_node _definitions;
  // Numbers the prefixes and counts towards kMostImports, over the whole document and not for each
  // level.
  int _imports = 0;
  std::string _missingPart;
};

// Constructor and destructor stand here because the header only declares Files, and unique_ptr
// needs the whole type to delete it.
SvgArt::SvgArt() : _files(std::make_unique<Files>()) {}

SvgArt::~SvgArt() = default;

std::optional<SvgDrawing> SvgArt::Find(std::string_view name) {
  Variables variables;
  const pugi::xml_node drawing = _files->FindDrawing(TakeVariables(name, variables));
  Composer composer(*_files, name);
  std::optional<SvgDrawing> composed = composer.Compose(drawing, variables);
  if (composer.MissingPart().empty()) return composed;
  // The fault is then the name's, and is reported where that is written.
  if (!variables.empty()) return std::nullopt;
  _files->report(fmt::format("art/{}", name),
                 fmt::format("chooses the part \"{}\", which does not exist", composer.MissingPart()));
  // Without variables in the name, the choice came from the file's own defaults. The fault is
  // reported, but the drawing is still given, lacking that part.
  return composed;
}

std::optional<SvgDrawing> SvgArt::FromText(std::string_view text) {
  pugi::xml_document document;
  if (!document.load_buffer(text.data(), text.size())) return std::nullopt;
  // The result holds its own text, so the parsed document may end with this call.
  return Composer(*_files, "").Compose(document.child("svg"), {});
}

void SvgArt::CheckAll(ContentCheck& check) {
  // A fresh instance has no files parsed yet, so faults that the shared one met earlier are found
  // again and go to the check instead of the log.
  SvgArt art;
  art._files->report = [&check](auto where, auto problem) { check.Report(where, problem); };
  for (const std::string& path : Slot<Content>().List("art", ".svg")) {
    // Turns a path such as art/icons/star.svg into the name "icons/star" that Find expects.
    const std::string file = std::filesystem::path(path).lexically_relative("art").replace_extension().generic_string();
    const pugi::xml_node root = art._files->Root(file);
    // The drawing itself is not needed; composing it is what brings out references to drawings
    // that do not exist.
    art.Find(file);
    for (const pugi::xml_node parent : {root, root.child("defs")}) {
      for (const pugi::xml_node symbol : parent.children("symbol"))
        art.Find(file + "/" + symbol.attribute("id").value());
    }
  }
}

}  // namespace engine
