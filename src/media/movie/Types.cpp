/*
 * Asking for MovieView's type is what makes it known.
 */
#include "media/movie/Types.h"

#include "media/movie/MovieView.h"

void media::RegisterMovieTypes() {
    engine::TypeOf<MovieView>();
}
