#pragma once
#include "engine/graphics/models/Model.h"
#include "engine/text/Rows.h"

namespace engine {

/// Reads the rows of a model's text: shapes, the colours they use, and other models that it is made of.
class ModelText {
public:
    /// None if there is no model of that name.
    static std::optional<std::string> Find(std::string_view name);
    /// Throws an error that names the faulty line.
    static std::vector<Model::Part> Read(std::string_view name, std::string_view text, Detail detail);

private:
    struct Row;
    using Parts = std::vector<Model::Part>;

    ModelText(Colors given, int depth, Detail detail) : _colors(std::move(given)), _depth(depth), _detail(detail) {}
    Parts ReadAll(std::string_view name, std::string_view text);
    Parts ReadRow(Row& row);
    Parts ReadUse(Row& row) const;
    Model::Paint ReadPaint(std::string_view word) const;
    ui::Color ColorNamed(std::string_view name) const;
    static shapes::Shape ReadShape(Row& row, Detail detail);
    static std::vector<glm::mat4> ReadPlaces(Row& row);

    Colors _colors;
    int _depth;  // of models inside of models
    Detail _detail;
};

}  // namespace engine
