/** The picture of `index.html`. It shows by itself until the first screen is there. */
export const startPicture = document.getElementById('start-picture');
